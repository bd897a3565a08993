import { expect, test } from 'vitest'
import { kilometres } from './distance'

const home = { latitude: '30.32061', longitude: '120.13872' }

test('how far two places are apart', () => {
  expect(kilometres(home, { latitude: 30.31452, longitude: 120.15238 })).toBeCloseTo(1.4785, 2)
  expect(kilometres(home, home)).toBe(0)
  expect(kilometres(home, { latitude: '', longitude: 120 })).toBe(-1)
})
