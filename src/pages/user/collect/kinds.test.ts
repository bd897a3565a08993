import { expect, test } from 'vitest'
import { KINDS, keptOf } from './kinds'

const kind = (name: string) => KINDS.find((one) => one.name === name)!

test.each([
  ['同城信息', { piclink: '["a.webp","b.webp"]' }, ['a.webp', 'b.webp'], ''],
  ['同城信息', { piclink: 'a.webp' }, [], ''], // no JSON
  ['同城信息', { piclink: '{"a":1}' }, [], ''],
  ['素材库', { piclink: '["a.webp"]', types: '1', video: 'v.mp4' }, [], 'v.mp4'],
  ['素材库', { piclink: '["a.webp"]', types: '0', video: 'v.mp4' }, ['a.webp'], ''],
  ['圈子动态', { piclink: 'a.webp@b.webp' }, ['a.webp', 'b.webp'], ''],
  ['圈子动态', { piclink: '' }, [], ''],
])('%s with %j', (name, row, pictures, video) => {
  expect(keptOf(kind(name), row)).toMatchObject({ pictures, video })
})
