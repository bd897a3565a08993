import { expect, test } from 'vitest'
import { toMapGrid } from './mapgrid'

test('a satellite position lands where the map draws it', () => {
  const gate = toMapGrid({ latitude: 39.90734, longitude: 116.39089 })
  expect(gate.latitude).toBeCloseTo(39.90874, 4)
  expect(gate.longitude).toBeCloseTo(116.39713, 4)
  const abroad = { latitude: 48.8583, longitude: 2.2945 }
  expect(toMapGrid(abroad)).toEqual(abroad)
})
