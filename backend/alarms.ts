import { ago, now } from './clock'

/** What happens by itself: an order that nobody pays is cancelled, a shop that nobody runs ships. */
interface Alarm {
  time: number
  /** What it is about, by its id. */
  order: number
  run: () => unknown
}
const alarms = new Set<Alarm>()

/**
 * Something is due at a time, and done before the next answer after it. Whoever runs it answers false when things have
 * changed and there is nothing left to do.
 */
export const at = (time: number, order: number, run: Alarm['run']) => void alarms.add({ time, order, run })

/** Nothing happens to it by itself any more. */
export const forget = (order: number) => {
  for (const alarm of alarms) if (alarm.order === order) alarms.delete(alarm)
}

/** When the next thing happens to it. */
export const dueAt = (order: number) => {
  const times = [...alarms].filter((alarm) => alarm.order === order).map(({ time }) => time)
  return times.length ? Math.min(...times) : undefined
}

const next = (until: number) => {
  let first: Alarm | undefined
  for (const alarm of alarms) if (alarm.time <= until && (!first || alarm.time < first.time)) first = alarm
  if (first) alarms.delete(first)
  return first
}

/** Does all that is due, each at its own time. What fails is given up, and stops nobody. */
export function catchUp() {
  for (let alarm = next(now()); alarm; alarm = next(now())) {
    const { time, run, order } = alarm
    try {
      ago(now() - time, run)
    } catch (error) {
      console.error(`due for ${order}:`, error)
    }
  }
}

/** Does now what is next due for one order, whenever that would be; answers false when nothing is. */
export function hurry(order: number) {
  const own = [...alarms].filter((alarm) => alarm.order === order).sort((a, b) => a.time - b.time)
  return own.some((alarm) => alarms.delete(alarm) && alarm.run() !== false)
}
