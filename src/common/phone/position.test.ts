import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { after } from '@/domain/after'
import { location } from '@/platform/location'
import { sandbox } from '@/platform/sandbox'
import { $uStore, position, store } from '@/store'
import { getNowPosition } from './position'

const HERE = { latitude: 30.32, longitude: 120.14 }
const LAST = { ...position, city: '宁波市', latitude: 29.87, longitude: 121.54, time: 5 }
const map = vi.fn()

beforeEach(() => {
  vi.useFakeTimers({ now: 9000 })
  vi.stubGlobal('fetch', map)
  $uStore('userNowPosition', LAST)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the position is stored with its names before anybody hears of it', async () => {
  const address_component = { province: '浙江省', city: '杭州市', district: '拱墅区', street: '小河街道' }
  const result = { address_component, formatted_addresses: { recommend: '石埠弄' } }
  map.mockResolvedValue(Response.json({ status: 0, result }))
  sandbox.position = HERE
  const found = await getNowPosition()
  expect(found).toEqual({
    ...HERE,
    province: '浙江省',
    city: '杭州市',
    area: '拱墅区',
    town: '小河街道',
    address: '石埠弄',
    time: 9000,
  })
  expect(store.userNowPosition).toEqual(found)
})

test.each([
  ['the phone never answers', 'silent', undefined, LAST],
  ['the user refuses', 'failed', undefined, LAST],
  ['the map service is down', HERE, new TypeError(), { ...position, ...HERE, time: 9000 }],
] as const)('%s', async (_, phone, fault, expected) => {
  sandbox.position = phone
  if (fault) map.mockRejectedValue(fault)
  const finding = getNowPosition()
  await vi.advanceTimersByTimeAsync(8000)
  expect(await Promise.race([finding, 'still waiting'])).toEqual(expected)
})

test('a user who takes long to allow it holds nobody up, and is found all the same', async () => {
  map.mockRejectedValue(new TypeError())
  vi.spyOn(location, 'position').mockImplementationOnce(async () => {
    await after(20_000)
    return { value: HERE }
  })
  const finding = getNowPosition()
  await vi.advanceTimersByTimeAsync(8000)
  expect(await finding).toEqual(LAST)
  await vi.advanceTimersByTimeAsync(12_000)
  expect(store.userNowPosition).toMatchObject(HERE)
})
