/** A scale from nought up to what holds the largest value, in round steps: two at least, `most` of them at most. */
export function scaleOf(values: readonly number[], most: number) {
  const top = Math.max(...values, most)
  const size = 10 ** Math.floor(Math.log10(top / most))
  const step = [1, 2, 5, 10].map((part) => part * size).find((one) => one * most >= top)!
  return Array.from({ length: Math.max(Math.ceil(top / step), 2) + 1 }, (_, i) => i * step)
}

/**
 * A smooth line through the values, one unit apart, as an SVG path. It turns only where they do, so that it never falls
 * below nought between two of them.
 */
export function curveOf(values: readonly number[]) {
  const slopes = values.map((value, i) => {
    const before = value - (values[i - 1] ?? value)
    const after = (values[i + 1] ?? value) - value
    return before * after > 0 ? (2 * before * after) / (before + after) : 0
  })
  const at = (i: number, towards = 0) => `${round(i + towards / 3)} ${round(values[i]! + (slopes[i]! * towards) / 3)}`
  return values.map((_, i) => (i ? `C${at(i - 1, 1)} ${at(i, -1)} ${at(i)}` : `M${at(i)}`)).join('')
}
const round = (value: number) => Number(value.toFixed(3))
