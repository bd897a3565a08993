import { expect, test } from 'vitest'
import { secondsOf, wheels } from './moments'

const at = (...parts: number[]) => secondsOf(parts)
const limits = { min: at(2024, 2, 27, 18, 30), max: at(2025, 6, 1), hours: [9, 19] as const }

test.each([
  ['a day that its month lacks becomes the last one', [2025, 2, 31], [2025, 2, 28]],
  ['before the first moment', [2023, 1, 1, 8, 0], [2024, 2, 27, 18, 30]],
  ['a later hour of the first day has all its minutes', [2024, 2, 27, 19, 5], [2024, 2, 27, 19, 5]],
  ['hours outside those offered', [2024, 5, 5, 23, 10], [2024, 5, 5, 19, 10]],
  ['after the last moment', [2025, 9, 9], [2025, 6, 1]],
])('%s', (_, wanted, chosen) => {
  expect(wheels(wanted, limits).chosen).toEqual(chosen)
})

test('a day whose hours have passed is not offered', () => {
  const { columns, chosen } = wheels([2024, 2, 29, 12, 0], { ...limits, min: at(2024, 2, 29, 20, 0) })
  expect(chosen).toEqual([2024, 3, 1, 9, 0])
  expect(columns.map((wheel) => wheel[0])).toEqual([2024, 3, 1, 9, 0])
})
