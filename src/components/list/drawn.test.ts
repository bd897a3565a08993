import { expect, test } from 'vitest'
import { drawnNext, type Range } from './drawn'

/** A hundred rows, each 100 high; the view shows those from 40 to 47. */
const view: Range = [4000, 4800]
test.each<[string, Range, Range, spare?: boolean]>([
  ['what is in view comes at once', [36, 42], [36, 48], false],
  ['after a jump only that', [0, 8], [40, 48]],
  ['then some ahead', [36, 50], [36, 52]],
  ['ahead only while there is time', [36, 50], [36, 50], false],
  ['then those above, for the way back', [36, 58], [34, 58]],
  ['some that are far behind go', [20, 60], [22, 60]],
  ['some that are far ahead go', [30, 70], [30, 68]],
  ['nothing to do', [30, 58], [30, 58]],
])('%s', (_, drawn, next, spare = true) => {
  expect(drawnNext(Array(100).fill(100), drawn, view, spare)).toEqual(next)
})
