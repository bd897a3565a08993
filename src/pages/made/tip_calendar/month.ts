import { after, daysBetween, weekday } from '@/components/days/days'

/** The first day of the month after one such as "2026-12". */
export const nextMonth = (month: string) => `${after(`${month}-01`, 31).slice(0, 7)}-01`

/** Six weeks from a Sunday on: a month with a few days of those around it, at least one of the month before. */
export function weeksOf(month: string) {
  const first = `${month}-01`
  const start = after(first, -((weekday(first) + 1) % 7 || 7))
  return daysBetween(start, after(start, 41))
}
