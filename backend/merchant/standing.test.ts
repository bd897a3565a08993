import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { fen } from '@/domain/money'
import { KIND } from '@/domain/product'
import { addressesOf } from '~/accounts/addresses'
import { join, type Member, memberById } from '~/accounts/members'
import { reviewsOfWorker } from '~/catalogue/reviews'
import { DAY, moveClock } from '~/clock'
import { arrived, pay } from '~/money/payments'
import { move, proceed } from '~/orders/moves'
import type { Order } from '~/orders/order'
import { place } from '~/orders/placing'
import { review } from '~/orders/reviews'
import { openShop, workers } from './shops'
import { praiseOf, standingOf, workOf } from './standing'

let buyer: Member
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  buyer = join({ nickname: '沈青', tel: '15400099001' })
})

const [to] = addressesOf(memberById(1)!)
function bought(sid: number, kind: number, pid: number, number = 1) {
  const lines = [{ pid, types: kind, title: '', price: fen(100), number }]
  const order = place({ uid: buyer.id, sid, kind, lines, money: fen(100 * number), to })
  arrived(pay(buyer, order.id, { pay_id: 2 }).prepay_id)
  return order
}
const say = (order: Order, star: number) =>
  review(buyer, String(order.lines[0]!.id), { star: String(star), content: '', pic: '' })

/** A visit by somebody of the repair shop. */
function visited(uid: number, star: number) {
  const order = bought(10, KIND.service, 1026)
  const worker = memberById(uid)!
  for (const status of ['已接单', '服务中', '已完成'] as const) {
    if (status === '已接单') proceed(order, 'worker', status, worker)
    else move(order, status, worker, order.codes.receiving_code)
  }
  say(order, star)
}

test('a visit and its review count for the institution and for who came, not for colleagues', () => {
  const [came, colleague] = [3, 2].map((id) => workers.find((worker) => worker.id === id)!)
  const told = () => [came, colleague].map((worker) => ({ ...workOf(worker!), praise: praiseOf(worker!) }))
  const [[before, others], shop] = [told(), standingOf({ id: 10 })]
  for (let i = 0; i < 5; i++) visited(came!.uid, 1)
  const [after, same] = told()
  expect(same).toEqual(others)
  expect(after!.complete_number).toBe(before!.complete_number + 5)
  expect(after!.star).toBeLessThan(before!.star)
  expect(after!.praise).toBeLessThan(before!.praise!)
  const now = standingOf({ id: 10 })
  expect(now.server_number).toBe(shop.server_number + 5)
  expect(now.shop_score).toBeLessThan(shop.shop_score)
})

test('who is new begins at nothing, and has the stars of the first review', () => {
  const shop = openShop({ shop_title: '新店' })
  expect(standingOf(shop)).toEqual({ shop_score: 0, shop_sale: 0, server_number: 0 })
  expect(workOf({ id: -1, uid: buyer.id })).toEqual({ star: 0, complete_number: 0 })
  expect(praiseOf({ uid: buyer.id })).toBeUndefined()
  const order = bought(shop.id, KIND.ordinary, 2151)
  Object.assign(order, { status: '已完成' })
  say(order, 4)
  expect(standingOf(shop).shop_score).toBe(4)
})

test('what a shop has sold is told for this month, without what was called off', () => {
  onTestFinished(() => moveClock(0))
  const sold = () => standingOf({ id: 6 }).shop_sale
  const before = sold()
  const order = bought(6, KIND.ordinary, 2131, 3)
  expect(sold()).toBe(before + 3)
  const other = bought(6, KIND.ordinary, 2131, 2)
  Object.assign(other, { status: '已取消' })
  expect(sold()).toBe(before + 3)
  moveClock(32 * DAY)
  expect(sold()).toBeLessThan(before + order.lines[0]!.number)
})

test('everybody whom the tables know has been reviewed', () => {
  for (const worker of workers) expect(reviewsOfWorker(worker).length, worker.name).toBeGreaterThan(0)
})
