import { expect, test } from 'vitest'
import { columnsFor } from './columns'

test.each([
  [0, 'LRLRLRLR'],
  [1, 'RLRLRLRL'],
  [349, 'RLRLRLRL'],
  [350, 'RRRLRLRL'],
  [599, 'RRRLRLRL'],
  [600, 'RRRRLRLR'],
  [-349, 'LRLRLRLR'],
  [-350, 'LLRLRLRL'],
  [-599, 'LLRLRLRL'],
  [-600, 'LLLLRLRL'],
])('the left column is taller by %i: %s', (taller, sides) => {
  expect(
    columnsFor(taller, 8)
      .map((side) => 'LR'[side])
      .join(''),
  ).toBe(sides)
})
