import { timeText } from '@/domain/time'

/** Midnight at which a day such as "2026-12-23" begins. */
const startOf = (day: string) => new Date(`${day}T00:00`)
export const secondsOf = (day: string) => startOf(day).getTime() / 1000
export const dayOf = (seconds: number) => timeText(seconds, 'yyyy-mm-dd')

/** The day so many days later. */
export function after(day: string, days: number) {
  const at = startOf(day)
  at.setDate(at.getDate() + days)
  return dayOf(at.getTime() / 1000)
}

/** All days from one to another, of a year at most; none when either isn't a day. */
export function daysBetween(first: string, last: string) {
  const count = Math.round((secondsOf(last) - secondsOf(first)) / 86_400) + 1
  return Array.from({ length: count > 0 ? Math.min(count, 366) : 0 }, (_, i) => after(first, i))
}

/** The days of a month such as "2026-12". */
export const daysOf = (month: string) => {
  const first = `${month}-01`
  return daysBetween(first, after(`${after(first, 31).slice(0, 7)}-01`, -1))
}

/** 0: Monday. */
export const weekday = (day: string) => (startOf(day).getDay() + 6) % 7
