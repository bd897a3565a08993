import { expect, test } from 'vitest'
import { sharedBy } from './shared'

const thrice = (text: string) => encodeURIComponent(encodeURIComponent(encodeURIComponent(text)))
test.each([
  ['the page', { id: '49', tshare: 'a' }, { id: '49', tshare: 'a' }],
  ['a whole link', { id: '1', q: thrice('https://a.b/c?tshare=a&id=49&tid=7') }, { id: '49', tshare: 'a', tid: '7' }],
  ['a link that names nobody', { id: '1', q: thrice('https://a.b/c?id=49') }, { id: '1' }],
  ['a code, above all', { q: 'https://a.b/c?tshare=a&id=1', scene: 'id%3D49%26tid%3D' }, { id: '49', tshare: 'a' }],
])('who has shared it is read from %s', (_, query, who) => expect(sharedBy(query)).toEqual(who))
