import { expect, test } from 'vitest'
import { cellOf, stepsTo } from './board'

test.each([
  { place: 4, prizes: 7, cell: 4 },
  { place: 5, prizes: 7, cell: 6 }, // the fifth cell is that of nothing won
  { place: 6, prizes: 7, cell: 7 },
  { place: 5, prizes: 8, cell: 5 },
  { place: -1, prizes: 7, cell: 5 },
])('prize $place of $prizes lies in cell $cell, and the light ends there', ({ place, prizes, cell }) => {
  expect(cellOf(place, prizes)).toBe(cell)
  for (const lit of [-1, 0, 7]) expect((lit + stepsTo(cell, lit) + 8) % 8).toBe(cell)
})
