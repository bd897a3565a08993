import { expect, test } from 'vitest'
import { daysBetween, daysOf, weekday } from './days'

test('days go on across months, and there are none without two ends', () => {
  expect(daysBetween('2026-12-30', '2027-01-02')).toEqual(['2026-12-30', '2026-12-31', '2027-01-01', '2027-01-02'])
  expect(daysBetween('', '2027-01-02')).toEqual([])
  expect(daysBetween('2027-01-02', 'soon')).toEqual([])
})
test.each([
  ['2026-12', 31, 1],
  ['2027-01', 31, 4],
  ['2028-02', 29, 1],
])('%s has %i days', (month, count, first) => {
  const days = daysOf(month)
  expect([days.length, days.at(-1), weekday(days[0]!)]).toEqual([count, `${month}-${count}`, first])
})
