import { afterEach, expect, test } from 'vitest'
import { getChain } from '@/api/chain'
import { getOrder } from '@/api/order'
import { getProduct } from '@/api/product'
import type { Mode } from '@/domain/takeaway'
import { join } from '~/accounts/members'
import { dayOf, moveClock, now } from '~/clock'
import { pickUp } from '~/test-phone'

afterEach(() => moveClock(0))

const [RICE, NOODLES, CONGEE, CROISSANTS] = [2231, 2242, 2258, 2076]

/** Goes to the checkout at an hour of tomorrow; answers how it would come, or why it doesn't. */
async function order(pid: number, number: number, is_chain: Mode | 0, hour: number) {
  moveClock(dayOf(now()) + (24 + hour) * 3600 - now())
  const line = await getProduct.addCartNumber({ pid, number })
  const reply = await getOrder.confirmOrderInfo({ id_str: String((line.result as { id: number }).id), is_chain })
  return reply.code === 200 ? `${reply.result.is_chain} ${reply.result.sum_price}` : reply.result
}

test.each<[string, number, number, Mode | 0, number, string]>([
  ['what is collected', NOODLES, 1, 1, 12, '1 36.80'],
  ['what the counter doesn’t send out', NOODLES, 1, 2, 12, '当前门店仅支持自提服务'],
  ['before a shop opens', NOODLES, 1, 1, 4, '当前门店已休息'],
  ['what a kitchen without a counter brings', CONGEE, 1, 2, 12, '2 32.80'],
  ['what it doesn’t hand out', CONGEE, 1, 1, 12, '当前门店仅支持外送服务'],
  ['after midnight, while it is still open', CONGEE, 1, 2, 1, '2 32.80'],
  ['after midnight, when it has closed', CONGEE, 1, 2, 3, '当前门店已休息'],
  ['out of the cart of the mall, while the kitchen rests', CONGEE, 1, 0, 3, '当前门店已休息'],
  ['two, which are cheaper each', CROISSANTS, 2, 2, 12, '2 66.24'],
])('takeaway: %s', async (_, dish, number, mode, hour, answer) => {
  pickUp(join({ username: 'hungry' }))
  expect(await order(dish, number, mode, hour)).toBe(answer)
})

const BRIDGE = { latitude: 30.3201, longitude: 120.13872 }
test.each([
  ['at noon the nearest shop', 12, BRIDGE, '柳堤鲜果行'],
  ['at night the nearest that is open', 23, BRIDGE, '埠头小馆'],
  ['in another town none', 12, { latitude: 31.23, longitude: 121.47 }, ''],
  ['none when nobody knows where one is', 12, { latitude: '', longitude: '' }, ''],
])('takeaway comes from nearby: %s', async (_, hour, place, shop_title) => {
  moveClock(dayOf(now()) + (24 + hour) * 3600 - now())
  expect((await getChain.getChainGetOne(place)).result).toMatchObject({ shop_title })
})

test('takeaway is brought from a minimum on, whatever the page knew', async () => {
  pickUp(join({ username: 'hungry' }))
  expect(await order(RICE, 9, 2, 12)).toBe('满20元起送')
  expect(await order(RICE, 10, 2, 12)).toBe('2 20.00')
})
