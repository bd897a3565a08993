/** The demo world is in China, wherever its server stands. */
process.env.TZ = 'Asia/Shanghai'

let ahead = 0

/** Unix seconds in the demo world; tests can move its time on. */
export const now = () => Math.floor(Date.now() / 1000) + ahead
export const moveClock = (seconds: number) => {
  ahead = seconds
}
/** Lets something happen so many seconds ago, as the demo world has a past. */
export function ago<T>(seconds: number, run: () => T): T {
  ahead -= seconds
  try {
    return run()
  } finally {
    ahead += seconds
  }
}

/** Phones keep the real time: what they stamp is right by that, or by the moved clock when a test moves theirs too. */
export const isFresh = (stamp: number) => [now(), now() - ahead].some((time) => Math.abs(time - stamp) < 600)

export const HOUR = 3600
export const DAY = 86_400

/** The midnight before a time. */
export const dayOf = (time: number) => new Date(time * 1000).setHours(0, 0, 0, 0) / 1000
/** The last second of the day that a time is in, for what is good until a day. */
export const endOfDay = (time: number) => dayOf(time) + DAY - 1
/** So many hours ago, for what people do at work: the nights are taken out, which count to the evening before. */
export function workHoursAgo(hours: number) {
  const time = now() - hours * HOUR
  const evening = dayOf(time - 9 * HOUR) + 18 * HOUR
  return Math.round(time > evening ? evening + (time - evening) / 30 : time)
}
