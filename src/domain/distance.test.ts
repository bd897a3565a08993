import { expect, test } from 'vitest'
import { distanceText, kilometres, nearer } from './distance'

const home = { latitude: '30.32061', longitude: '120.13872' }

test('how far two places are apart', () => {
  expect(kilometres(home, { latitude: 30.31452, longitude: 120.15238 })).toBeCloseTo(1.4785, 2)
  expect(kilometres(home, home)).toBe(0)
  expect(kilometres(home, { latitude: '', longitude: 120 })).toBe(-1)
})

test('the nearest comes first, and what nobody knows last', () => {
  expect([-1, 5, 0, -1, 2].sort(nearer)).toEqual([0, 2, 5, -1, -1])
})

test.each([
  [480, '480m'],
  [1000, '1.0km'],
  [1500, '1.5km'],
])('%i metres read %s', (metres, text) => expect(distanceText(metres)).toBe(text))
