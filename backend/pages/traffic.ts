import { timeText } from '@/domain/time'
import { DAY, dayOf, now } from '~/clock'

/** How many of these moments lie in the day so many days ago. */
const inDay = (hits: number[], ago: number) => hits.filter((time) => dayOf(time) === dayOf(now() - ago * DAY)).length

export const trafficOf = (hits: number[]) => ({ num_1: hits.length, num_2: inDay(hits, 0), num_3: inDay(hits, 1) })

/** The last seven days. */
export function weekOf(hits: number[]) {
  const days = [6, 5, 4, 3, 2, 1, 0]
  return {
    day: days.map((ago) => timeText(now() - ago * DAY, 'mm-dd')),
    num: days.map((ago) => inDay(hits, ago)),
  }
}
