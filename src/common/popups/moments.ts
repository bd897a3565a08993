/** The limits within which a moment is picked; `min` and `max` in Unix seconds. */
interface Limits {
  min: number
  max: number
  /** First and last hour of a day. */
  hours: readonly [first: number, last: number]
}

/** Year, month, day, hour and minute on this phone. */
export function partsOf(seconds: number) {
  const at = new Date(seconds * 1000)
  return [at.getFullYear(), at.getMonth() + 1, at.getDate(), at.getHours(), at.getMinutes()] as const
}
export const secondsOf = ([year = 0, month = 1, day = 1, hour = 0, minute = 0]: readonly number[]) =>
  new Date(year, month - 1, day, hour, minute).getTime() / 1000

/** What each wheel offers (year, month, day, ...), and the choice nearest to the wanted one. */
export function wheels(wanted: readonly number[], { min, max, hours }: Limits) {
  const [year, month, day, hour] = partsOf(min)
  const start = hour > hours[1] ? secondsOf([year, month, day + 1]) : min
  const low = partsOf(start)
  const high = partsOf(max)
  const at = secondsOf(wanted)
  const target = at < start ? low : at > max ? high : wanted
  const chosen: number[] = []
  const columns = wanted.map((_, i) => {
    const whole = [[low[0], high[0]], [1, 12], [1, new Date(chosen[0]!, chosen[1]!, 0).getDate()], hours, [0, 59]]
    let [from, to] = whole[i] as [number, number]
    if (chosen.every((part, k) => part === low[k])) from = Math.max(from, low[i]!)
    if (chosen.every((part, k) => part === high[k])) to = Math.min(to, high[i]!)
    chosen.push(Math.min(Math.max(target[i]!, from), to))
    return Array.from({ length: to - from + 1 }, (_, k) => from + k)
  })
  return { columns, chosen }
}
