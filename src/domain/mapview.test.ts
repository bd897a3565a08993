import { expect, test } from 'vitest'
import { arrowsOf, fitting, gathered, partingZoom, pixelsOf, spotAt, zoomed } from './mapview'

const view = { latitude: 30.32, longitude: 120.14, zoom: 14 }
const phone = { width: 390, height: 400 }
const margins = { top: 100, right: 40, bottom: 60, left: 40 }

test('a spot lies where it is drawn', () => {
  const spot = { latitude: 30.33, longitude: 120.15 }
  const [x, y] = pixelsOf(spot, view)
  expect([x > 0, y < 0]).toEqual([true, true])
  const back = spotAt([x, y], view)
  expect(back.latitude).toBeCloseTo(spot.latitude, 9)
  expect(back.longitude).toBeCloseTo(spot.longitude, 9)
})

test('what is under the fingers stays there while they spread', () => {
  const held = spotAt([80, -60], view)
  const [x, y] = pixelsOf(held, zoomed(view, 1.5, [80, -60]))
  expect([x, y].map(Math.round)).toEqual([80, -60])
})

test.each([
  ['two spots', [view, { latitude: 30.34, longitude: 120.18 }]],
  ['one spot', [view]],
  ['one spot and one that is not known', [view, { latitude: 0, longitude: 0 }]],
])('%s fit between the margins', (_, spots) => {
  const found = fitting(spots, phone, margins)!
  expect(found.zoom).toBeLessThanOrEqual(16)
  for (const spot of spots.filter(({ latitude }) => latitude)) {
    const [x, y] = pixelsOf(spot, found)
    expect(x + phone.width / 2).toBeGreaterThanOrEqual(margins.left - 0.01)
    expect(x + phone.width / 2).toBeLessThanOrEqual(phone.width - margins.right + 0.01)
    expect(y + phone.height / 2).toBeGreaterThanOrEqual(margins.top - 0.01)
    expect(y + phone.height / 2).toBeLessThanOrEqual(phone.height - margins.bottom + 0.01)
  }
})

test('marks that would cover each other are one until the map comes nearer; the chosen one covers none', () => {
  const shops = [0, 0.0002, 0.0004, 0.01].map((more) => ({ latitude: view.latitude + more, longitude: view.longitude }))
  const numbers = (zoom: number) => gathered(shops, zoom).map(({ marks }) => marks.length)
  expect(numbers(14)).toEqual([3, 1])
  expect(numbers(partingZoom(shops.slice(0, 3), 14)!)).toEqual([1, 1, 1, 1])
  expect(partingZoom([view, view], 14)).toBeUndefined()

  const chosen = { ...view, label: '埠头小馆' }
  for (const { marks, ...spot } of gathered(shops, 16, chosen))
    expect(Math.hypot(...pixelsOf(spot, { ...view, zoom: 16 }))).toBeGreaterThan(41)
})

test('without a spot there is nothing to fit', () => {
  expect(fitting([{ latitude: 0, longitude: 0 }], phone, margins)).toBeUndefined()
})

test('arrows stand evenly on a way of many short pieces, and turn with it', () => {
  const steps = Array.from({ length: 41 }, (_, i) => [Math.min(i, 20) * 5, Math.max(i - 20, 0) * 5] as const)
  expect(arrowsOf(steps, 80)).toEqual([
    [40, 0, 0],
    [100, 20, 90],
  ])
})
