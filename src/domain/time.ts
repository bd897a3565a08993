/** As clocks show it: "05". */
export const two = (n: number) => String(n).padStart(2, '0')

/**
 * A moment in Unix seconds as text; empty without one. The mask holds `yyyy`, `mm` (month), `dd`, `hh`, `MM` (minute)
 * and `ss`, and whatever stands between them.
 */
export function timeText(seconds: number | string | undefined, mask = 'yyyy-mm-dd hh:MM') {
  const at = new Date(Number(seconds) * 1000)
  if (!Number(seconds)) return ''
  const parts: Record<string, string> = {
    yyyy: String(at.getFullYear()),
    mm: two(at.getMonth() + 1),
    dd: two(at.getDate()),
    hh: two(at.getHours()),
    MM: two(at.getMinutes()),
    ss: two(at.getSeconds()),
  }
  return mask.replace(/yyyy|mm|dd|hh|MM|ss/g, (part) => parts[part]!)
}

/** The first second of a moment's month. */
export function monthOf(seconds: number) {
  const day = new Date(seconds * 1000)
  return new Date(day.getFullYear(), day.getMonth()).getTime() / 1000
}

/** The hour that somebody keeps free: "12月22日 10:00~11:00". */
export const hourText = (from: number, mask = 'mm月dd日 hh:MM') =>
  `${timeText(from, mask)}~${timeText(from + 3600, 'hh:MM')}`

const DAY = 86_400_000

/** When something was said: "09:30", "昨天", "星期三", "2025-03-08"; `clock` adds the time of day to a day. */
export function wxTime(ms: number, clock = false): string {
  const then = new Date(ms)
  const time = timeText(ms / 1000, 'hh:MM')
  if (then.toDateString() === new Date().toDateString()) return time
  return clock ? `${dayOf(then)} ${time}` : dayOf(then)
}

function dayOf(then: Date): string {
  const now = new Date()
  const isDaysAgo = (days: number) =>
    then.toDateString() === new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).toDateString()
  if (then.getFullYear() === now.getFullYear()) {
    if (isDaysAgo(1)) return '昨天'
    if (isDaysAgo(2)) return '前天'
    if (now.getTime() - then.getTime() <= 7 * DAY) return `星期${'日一二三四五六'[then.getDay()]}`
  }
  return timeText(then.getTime() / 1000, 'yyyy-mm-dd')
}

/** How long something took: "58秒", "62分05秒". */
export function durationText(seconds: number) {
  const minutes = Math.floor(seconds / 60)
  return `${minutes ? `${two(minutes)}分` : ''}${two(seconds % 60)}秒`
}

/** How long an exam took: "1分1秒", "1小时1分0秒". A minute and an hour that are just full are told as "60秒" and "60分0秒". */
export function examTime(seconds: number) {
  const minutes = seconds > 60 ? Math.floor(seconds / 60) : 0
  const hours = minutes > 60 ? Math.floor(minutes / 60) : 0
  const parts = [
    [hours, '小时'],
    [minutes - hours * 60, '分'],
  ] as const
  return `${parts.map(([number, unit]) => (number ? number + unit : '')).join('')}${seconds - minutes * 60}秒`
}

/** How long somebody stayed: "1h2min5s". */
export function stayText(seconds: number) {
  const all = Math.floor(seconds)
  const hours = Math.floor(all / 3600)
  const minutes = Math.floor(all / 60) % 60
  return `${hours ? `${hours}h` : ''}${minutes ? `${minutes}min` : ''}${all % 60}s`
}
