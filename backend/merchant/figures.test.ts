import { expect, test } from 'vitest'
import { getSupplier } from '@/api/supplier'
import { userAddress } from '@/api/user'
import { type Fen, fen } from '@/domain/money'
import { RETURN } from '@/domain/order-return'
import { KIND } from '@/domain/product'
import { join, memberById } from '~/accounts/members'
import { ago, DAY, now } from '~/clock'
import { arrived, pay } from '~/money/payments'
import { place } from '~/orders/placing'
import { askForReturn, decideReturn, returnOf } from '~/orders/returns'
import { pickUp } from '~/test-phone'
import { figuresOf } from './figures'

const merchant = memberById(2)!
const buyer = join({})

/** Two things for 60.00 and 40.00 from the merchant's shop. */
function order() {
  const lines = [60_00, 40_00].map((price) => ({ types: KIND.ordinary, title: '', number: 1, price: price as Fen }))
  return place({ uid: buyer.id, sid: merchant.sid, kind: KIND.ordinary, money: 100_00 as Fen, lines, to: userAddress })
}
const settle = (id: number) => arrived(pay(buyer, id, { pay_id: 2 }).prepay_id)

/** How much the figures have grown by something, in the order in which they are asked for. */
function growth(run: () => unknown, ...of: (keyof ReturnType<typeof figuresOf>)[]) {
  const before = figuresOf(merchant)
  run()
  const after = figuresOf(merchant)
  return of.map((field) => (fen(after[field]) - fen(before[field])) / 100)
}

test('turnover is what buyers have paid and not got back, in the month in which they paid; the shop gets its share', () => {
  const all = ['all_money', 'month_money', 'today_money', 'outstanding_payment'] as const
  const { id, lines } = order()
  expect(growth(() => settle(id), ...all)).toEqual([100, 100, 0, 95])
  const [, second] = lines as [unknown, (typeof lines)[number]]
  const giveBack = () => {
    askForReturn(buyer, String(second.id), { return_reason: '不想要了', return_instructions: '', pic: '', types: '' })
    const answer = { return_name: '', return_tel: '', return_address: '', admin_remark: '' }
    decideReturn(merchant, String(returnOf(second)!.id), { ...answer, status: String(RETURN.refunded) })
  }
  expect(growth(giveBack, ...all)).toEqual([-40, -40, 0, -38])
  const lastMonth = new Date(now() * 1000).getDate() * DAY
  expect(growth(() => ago(lastMonth, () => settle(order().id)), ...all)).toEqual([100, 0, 100, 95])
})

test('what is to be paid, then waits for the shop', () => {
  const counts = ['order_quantity', 'my_order_num_1', 'my_order_num_2'] as const
  let id = 0
  expect(growth(() => ({ id } = order()), ...counts)).toEqual([1, 1, 0])
  expect(growth(() => settle(id), ...counts)).toEqual([0, -1, 1])
})

test('an order rings once it is paid, also when it was seen before, until the merchant looks', async () => {
  pickUp(merchant)
  const rings = async () => ((await getSupplier.supplierVoice()).result as string[]).includes(oid)
  const look = () => getSupplier.getSuplierOrderList({ page: 1, page_size: 5, status: '' })
  const { id, oid } = order()
  await look()
  expect(await rings()).toBe(false)
  settle(id)
  expect(await rings()).toBe(true)
  await look()
  expect(await rings()).toBe(false)
})
