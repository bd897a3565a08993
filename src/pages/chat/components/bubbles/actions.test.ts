import { afterEach, expect, test } from 'vitest'
import { makeCard } from '@/common/chat/cards'
import { $uStore, store } from '@/store'
import type { Shown } from '@/store/im'
import { entriesOf } from './actions'

const { pluginInfo } = store
afterEach(() => $uStore('pluginInfo', pluginInfo))

const SAID = 1_800_000_000
const text = { type: 'text', payload: { text: '好' } }
const sound = { type: 'audio', payload: { url: '/a', second: 3 } }
const sticker = makeCard('gif_custom', '/a.gif', { content: '/a.gif' })
const place = makeCard('location', '桥头', {
  location_name: '桥头',
  location_address: '',
  latitude: 30,
  longitude: 120,
})

test.each([
  ['one’s own words, just said', { ...text, flow: 'out' }, 59, '复制 撤回 转发'],
  ['one’s own words of a while ago', { ...text, flow: 'out' }, 61, '复制 转发'],
  ['words that could not be sent', { ...text, flow: 'out', status: 'failed' }, 5, '删除 复制'],
  ['somebody’s voice', { ...sound, flow: 'in' }, 5, ''],
  ['somebody’s sticker', { ...sticker, flow: 'in' }, 5, '转发 添加到我的表情'],
  ['one’s own sticker', { ...sticker, flow: 'out' }, 99, '转发'],
  ['a place', { ...place, flow: 'in' }, 5, ''],
])('what can be done with %s', (_, message, age, offered) => {
  $uStore('pluginInfo', { ...pluginInfo, ltskt: 1 })
  const entries = entriesOf({ time: SAID, ...message } as Shown, SAID + age)
  expect(entries.map((entry) => entry.text).join(' ')).toBe(offered)
})
