import { expect, test } from 'vitest'
import { routeOf } from './polyline'

test('a route is written as differences', () => {
  const [first, second] = routeOf([30, 120, 1000, -2000])
  expect(first).toEqual({ latitude: 30, longitude: 120 })
  expect([second!.latitude, second!.longitude].map((one) => one.toFixed(6))).toEqual(['30.001000', '119.998000'])
  expect(routeOf([])).toEqual([])
})
