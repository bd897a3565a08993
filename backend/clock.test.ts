import { afterEach, expect, test } from 'vitest'
import { timeText } from '@/domain/time'
import { dayOf, HOUR, moveClock, now, workHoursAgo } from './clock'

afterEach(() => moveClock(0))

test('days begin at midnight in China, wherever the server stands', () => {
  const early = Date.UTC(2026, 11, 23, 23) / 1000
  expect(timeText(early)).toBe('2026-12-24 07:00')
  expect(dayOf(early)).toBe(Date.UTC(2026, 11, 23, 16) / 1000)
})

test.each([
  [10, '2026-12-24 10:00'],
  [18, '2026-12-24 18:00'],
  [24, '2026-12-24 18:12'],
  [32, '2026-12-24 18:28'],
  [33, '2026-12-25 09:00'],
])('what was done at work %i hours after a midnight was done by day', (hours, shown) => {
  const midnight = Date.UTC(2026, 11, 23, 16) / 1000
  moveClock(midnight + 100 * HOUR - now())
  expect(timeText(workHoursAgo(100 - hours))).toBe(shown)
})
