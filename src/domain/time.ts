const two = (n: number) => String(n).padStart(2, '0')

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
