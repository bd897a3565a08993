import { afterEach, expect, test } from 'vitest'
import { userAddress } from '@/api/user'
import { RETURN } from '@/domain/order-return'
import { join, type Member, members } from '~/accounts/members'
import { catchUp } from '~/alarms'
import { cartOf, putInCart } from '~/checkout/cart'
import { partsOf } from '~/checkout/pricing'
import { DAY, moveClock } from '~/clock'
import { balance, fundOf, held } from '~/money/ledger'
import { arrived, pay } from '~/money/payments'
import { place } from '~/orders/placing'
import { refund, settle } from '~/orders/settling'
import { followersIn, teamFor } from './teams'

afterEach(() => moveClock(0))

const TEA = 3055 // 108 yuan, or 92 for those who follow; nobody has opened it yet

const wish = (me: Member, leads: 0 | 1) =>
  putInCart(me, {
    ...{ pid: String(TEA), number: '1', sku_iden: '', group_id: '', mid: '', is_operate: '' },
    solitaire_is_regimental: String(leads),
  })
function buy(me: Member, leads: 0 | 1) {
  wish(me, leads)
  const [{ sid, kind, lines, goods: money }] = partsOf(me, cartOf(me)) as [ReturnType<typeof partsOf>[number]]
  const more = { solitaire_is_regimental: leads }
  const order = place({ uid: me.id, sid, kind, lines, money, more, to: userAddress })
  cartOf(me).length = 0
  arrived(pay(me, order.id, { pay_id: 2 }).prepay_id)
  return order
}
const [ann, bo, cai, dan] = [join({}), join({}), join({}), join({})] as const
const earned = (...people: Member[]) => people.map((one) => balance(fundOf(one, 'amount')))

test('the first leader opens a team for a week; leaders share a part of what their followers pay to the merchant', () => {
  expect(() => wish(bo, 0)).toThrow('还没有团长开团')
  const led = [buy(ann, 1), buy(bo, 1)]
  expect(() => wish(ann, 1)).toThrow('您已经有团长订单了')
  const followed = buy(cai, 0)
  expect([...led, followed].map(({ money }) => money)).toEqual([108_00, 108_00, 92_00])
  expect(teamFor(String(TEA), dan)).toMatchObject({ solitaire: { regimental: 2 }, buy: 1, today_buy: 3, is_end: 0 })
  expect(followersIn(String(TEA))).toHaveLength(1)

  const merchant = fundOf(members.find(({ sid }) => sid === followed.sid)!, 'supply')
  const before = balance(merchant)
  settle(followed)
  expect(earned(ann, bo, cai)).toEqual([2_30, 2_30, 0])
  expect(balance(merchant) - before).toBe(82_80)
  expect(balance(held(followed.id))).toBe(0)

  const next = buy(dan, 0)
  refund(led[0]!)
  led[0]!.lines[0]!.back = RETURN.refunded // and doesn't lead any more
  settle(next)
  expect(earned(ann, bo)).toEqual([2_30, 6_90])

  moveClock(7 * DAY + 1)
  catchUp()
  expect(teamFor(String(TEA), dan).is_end).toBe(1)
  for (const leads of [0, 1] as const) expect(() => wish(join({}), leads)).toThrow('活动已结束')
})
