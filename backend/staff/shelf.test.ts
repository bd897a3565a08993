import { expect, test } from 'vitest'
import { REQUEST } from '@/domain/stock-request'
import { join } from '~/accounts/members'
import { hurry } from '~/alarms'
import { products } from '~/catalogue/products'
import { piecesAt } from '~/orders/stock'
import { findRow } from '~/rows'
import { joinStore } from './roles'
import { apply, receive, requestsOf, sendOff, withdraw } from './shelf'

const TOWELS = 2092
const towels = findRow(products, TOWELS)

/** A colleague at a store, and how many towels the headquarters, the store and the road between them have. */
function colleague() {
  const me = join({ is_operate_staff: 1 })
  joinStore(me, 3)
  const before = towels.stock + piecesAt('store 3', { pid: TOWELS, iden: '' })
  return {
    me,
    ask: (types: 0 | 1, number: number, id = TOWELS) =>
      apply(me, '0', types, JSON.stringify([{ id, sku_iden: '', number }])),
    latest: () => requestsOf(me, { is_check: '', oid: '' })[0]!,
    where: () => {
      const store = piecesAt('store 3', { pid: TOWELS, iden: '' })
      return { store, away: before - towels.stock - store }
    },
  }
}

test('goods leave the headquarters when they are sent, and lie in the store once it has them', () => {
  const { me, ask, latest, where } = colleague()
  ask(0, 5)
  const { id } = latest()
  expect(where()).toEqual({ store: 0, away: 0 })
  hurry(id)
  expect([latest().is_check, where()]).toEqual([REQUEST.approved, { store: 0, away: 0 }])
  expect(() => receive(me, id), 'before it comes').toThrow('申请状态已变化')
  hurry(id)
  expect(where()).toEqual({ store: 0, away: 5 })
  receive(me, id)
  expect(() => receive(me, id), 'again').toThrow('申请状态已变化')
  expect(where()).toEqual({ store: 5, away: 0 })

  expect(() => ask(1, 6), 'more than there is').toThrow('库存不足')
  ask(1, 4)
  expect(where()).toEqual({ store: 1, away: 4 })
  withdraw(me, latest().id)
  expect(where()).toEqual({ store: 5, away: 0 })
  ask(1, 4)
  hurry(latest().id)
  sendOff(me, latest().id)
  hurry(latest().id)
  expect([latest().is_check, where()]).toEqual([REQUEST.received, { store: 1, away: 0 }])
})

test('what the headquarters lack, or no longer want back, stays where it is', () => {
  const { ask, latest, where } = colleague()
  const before = where().store
  ask(0, 100_000)
  hurry(latest().id)
  expect(latest()).toMatchObject({ is_check: REQUEST.refused, remark: `“${towels.title}”库存不足` })
  ask(1, 1)
  towels.shelf = '仓库中'
  hurry(latest().id)
  towels.shelf = '出售中'
  expect(latest().is_check).toBe(REQUEST.refused)
  expect(where().store).toBe(before)
  expect(() => ask(0, 1, 2088), "a merchant's goods").toThrow('不是平台自营商品')
  expect(() => ask(0, 0.5)).toThrow('商品数量不正确')
})
