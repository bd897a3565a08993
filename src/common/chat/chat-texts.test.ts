import { afterEach, expect, test, vi } from 'vitest'
import type { Said } from '@/platform/messaging'
import { decodeText, getMessageForShow, wxTime } from './chat-texts'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-03-12 21:05', '2026-03-12 09:03', '09:03', '09:03'],
  ['2026-03-12 00:05', '2026-03-11 23:59', '昨天', '昨天 23:59'],
  ['2026-03-01 12:00', '2026-02-27 08:00', '前天', '前天 08:00'],
  ['2026-03-12 12:00', '2026-03-06 12:00', '星期五', '星期五 12:00'],
  ['2026-03-12 12:00', '2026-03-04 12:00', '2026/3/4', '2026/3/4 12:00'],
  ['2026-01-01 09:00', '2025-12-31 23:00', '2025/12/31', '2025/12/31 23:00'],
])('at %s, %s reads %s', (now, then, day, clock) => {
  vi.useFakeTimers({ now: new Date(now) })
  const ms = new Date(then).getTime()
  expect([wxTime(ms), wxTime(ms, true)]).toEqual([day, clock])
})

test.each([
  ['早[太阳]吃了吗', '早 /emoji/sun.svg 吃了吗'],
  ['[赞][赞]', '/emoji/good.svg /emoji/good.svg'],
  ['[通知]今晚停水', '[ 通知]今晚停水'],
  ['[[赞]', '[ /emoji/good.svg'],
  ['数组 a[0', '数组 a[0'],
])('the faces in %s', (text, parts) => {
  const read = decodeText({ text }).map((part) => (part.name === 'img' ? part.src : part.text))
  expect(read.join(' ')).toBe(parts)
})

const custom = (data: string) => ({
  type: 'custom',
  payload: { data, description: '小满领取了阿茶的红包', extension: '' },
})
test.each([
  [{ type: 'text', payload: { text: '在吗' } }, '在吗'],
  [{ ...custom('userred'), isRevoked: true }, '撤回了一条消息'],
  [custom('userred'), '[红包来啦]'],
  [custom('tip_custom'), '小满领取了阿茶的红包'],
  [custom('constructor'), '在吗'],
])('the summary of %o', (message, summary) =>
  expect(getMessageForShow({ isRevoked: false, messageForShow: '在吗', ...message } as Said)).toBe(summary),
)
