import { afterEach, expect, test, vi } from 'vitest'
import { durationText, examTime, stayText, timeText, wxTime } from './time'

const at = new Date(2024, 2, 7, 9, 5, 3).getTime() / 1000

test.each([
  [at, undefined, '2024-03-07 09:05'],
  [String(at), 'mm月dd日 hh:MM:ss', '03月07日 09:05:03'],
  [0, undefined, ''],
  ['', undefined, ''],
  [undefined, undefined, ''],
])('%s as %s', (seconds, mask, text) => {
  expect(timeText(seconds, mask)).toBe(text)
})

afterEach(() => void vi.useRealTimers())
test.each([
  ['2026-03-12 21:05', '2026-03-12 09:03', '09:03', '09:03'],
  ['2026-03-12 00:05', '2026-03-11 23:59', '昨天', '昨天 23:59'],
  ['2026-03-01 12:00', '2026-02-27 08:00', '前天', '前天 08:00'],
  ['2026-03-12 12:00', '2026-03-06 12:00', '星期五', '星期五 12:00'],
  ['2026-03-12 12:00', '2026-03-04 12:00', '2026-03-04', '2026-03-04 12:00'],
  ['2026-01-01 09:00', '2025-12-31 23:00', '2025-12-31', '2025-12-31 23:00'],
])('at %s, %s reads %s', (now, then, day, clock) => {
  vi.useFakeTimers({ now: new Date(now) })
  const ms = new Date(then).getTime()
  expect([wxTime(ms), wxTime(ms, true)]).toEqual([day, clock])
})

test.each([
  [5, '05秒'],
  [59, '59秒'],
  [60, '01分00秒'],
  [6005, '100分05秒'],
])('%i seconds take %s', (seconds, text) => {
  expect(durationText(seconds)).toBe(text)
})

test.each([
  [60, '60秒'],
  [61, '1分1秒'],
  [120, '2分0秒'],
  [3600, '60分0秒'],
  [3660, '1小时1分0秒'],
])('an exam of %i seconds has taken %s', (seconds, text) => {
  expect(examTime(seconds)).toBe(text)
})

test.each([
  [0, '0s'],
  [65, '1min5s'],
  [3605.8, '1h5s'],
  [3725, '1h2min5s'],
])('somebody stays for %d seconds: %s', (seconds, text) => {
  expect(stayText(seconds)).toBe(text)
})
