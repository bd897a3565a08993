import { expect, test } from 'vitest'
import { nextMonth, weeksOf } from './month'

test.each([
  ['2026-12', '2026-11-29', '2027-01-09', '2027-01-01'],
  ['2026-02', '2026-01-25', '2026-03-07', '2026-03-01'], // begins on a Sunday
  ['2027-01', '2026-12-27', '2027-02-06', '2027-02-01'],
])('%s is shown from Sunday %s to %s, and ends before %s', (month, first, last, next) => {
  const days = weeksOf(month)
  expect([days.length, days[0], days.at(-1), nextMonth(month)]).toEqual([42, first, last, next])
})
