import { expect, test } from 'vitest'
import { curveOf, scaleOf } from './curve'

test.each([
  [[86, 238, 176], 5, [0, 50, 100, 150, 200, 250]],
  [[386, 1900], 2, [0, 1000, 2000]],
  [[12], 5, [0, 5, 10, 15]],
  [[1], 5, [0, 1, 2, 3, 4, 5]],
  [[], 2, [0, 1, 2]],
])('%j in %i steps', (values, most, scale) => expect(scaleOf(values, most)).toEqual(scale))

test('between two values the line stays between them', () => {
  const numbers = curveOf([0, 0, 90, 100, 0, 0])
    .match(/-?[\d.]+/g)!
    .map(Number)
  const heights = numbers.filter((_, i) => i % 2)
  expect(Math.min(...heights)).toBe(0)
  expect(Math.max(...heights)).toBe(100)
})
