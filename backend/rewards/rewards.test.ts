import { expect, test } from 'vitest'
import { fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { addAddress, addressesOf } from '~/accounts/addresses'
import { join, type Member, memberById } from '~/accounts/members'
import { products } from '~/catalogue/products'
import { balance, book, fundOf } from '~/money/ledger'
import { arrived, pay } from '~/money/payments'
import { allOrders, type Order } from '~/orders/order'
import '~/orders/past'
import { place } from '~/orders/placing'
import { settle } from '~/orders/settling'
import { findRow } from '~/rows'
import { draw, drawsOf, settleDraw } from './lottery'
import { levelsBelow, ownPlaces } from './queue'

const somebody = () => {
  const me = join({})
  const form = { name: '沈青', tel: '15400000001', province: '浙江省', city: '杭州市', area: '拱墅区', address: '9 号' }
  return { me, settleDown: () => addAddress(me, { ...form, is_show: '1' }) }
}

test('a draw takes its points only when the prize can come, and goods that have run out are not drawn', () => {
  const { me, settleDown } = somebody()
  const left = () => balance(fundOf(me, 'integral'))
  expect(() => draw(me, '1')).toThrow('收货地址不存在')
  settleDown()
  expect(() => draw(me, '1')).toThrow('积分不足')
  book('test', [{ from: 'points', to: fundOf(me, 'integral'), amount: 60_00 }], { title: '', cause: '其他' })

  settleDraw(me, '13')
  expect(draw(me, '1')).toEqual({ id: 13, title: '毛巾 3条', types: 2 })
  const order = allOrders().find(({ uid }) => uid === me.id)
  expect(order).toMatchObject({ status: '已支付', money: 0, to: addressesOf(me)[0] })
  const towels = findRow(products, 2092).combinations[0]!
  const { stock } = towels
  towels.stock = 0
  settleDraw(me, '13')
  expect(draw(me, '1')).toBeNull()
  towels.stock = stock
  settleDraw(me, '12')
  draw(me, '1')
  expect(left()).toBe(20_00)
  expect(['0', '1'].map((status) => drawsOf(me, status).length)).toEqual([1, 2])
})

test('the places above earn with an order in the queue once it is settled, and only their owners see who stands below', () => {
  const { me, settleDown } = somebody()
  settleDown()
  const price = fen(39.9)
  const line = { pid: 3051, types: KIND.queue, title: '毛巾', price, number: 1 }
  const order = place({ uid: me.id, kind: KIND.queue, money: price, lines: [line], to: addressesOf(me)[0] }) as Order
  expect(ownPlaces(me)).toEqual([])
  arrived(pay(me, order.id, { pay_id: 2 }).prepay_id)
  expect(ownPlaces(me)).toMatchObject([{ id: order.id, income: '0.00' }])

  // the thirteenth stands below the fourth, and that below the first
  const [above, top] = [memberById(33), memberById(1)] as [Member, Member]
  const earned = () => [above, top].map((one) => ownPlaces(one).at(-1)!.income)
  const before = earned()
  settle(order)
  settle(order)
  expect(earned()).toEqual([199, 119].map((more, i) => yuan(fen(before[i]!) + more)))
  const [own] = ownPlaces(above)
  expect(levelsBelow(above, String(own!.id))[1]).toHaveLength(3)
  expect(() => levelsBelow(me, String(own!.id))).toThrow('内容不存在')
})
