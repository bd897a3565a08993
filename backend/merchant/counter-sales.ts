import { type Fen, fen, isAmount, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { type Id, same } from '@/domain/record'
import { type Member, memberById, publicProfileOf } from '~/accounts/members'
import { pointsOff } from '~/checkout/pricing'
import { dayOf, now } from '~/clock'
import { refuse } from '~/core'
import { amountOf } from '~/money/funds'
import { move } from '~/orders/moves'
import { allOrders, isCounterSale } from '~/orders/order'
import { place } from '~/orders/placing'
import { findRow } from '~/rows'
import { ownShop, shops } from './shops'

/** What somebody has begun to pay at a counter. */
const openAt = (sid: Id, { id: uid }: Member) =>
  allOrders().find(
    (one) => one.uid === uid && same(one.sid, sid) && isCounterSale(one) && one.status === '未支付' && !one.pay,
  )

/**
 * What points would take off an amount while it is typed, and how many that takes; those of a payment that is still open
 * there count again. Visitors have none.
 */
export function pointsFor(sid: Id, typed: string, me?: Member) {
  const begun = me && openAt(sid, me)
  const off = me && isAmount(typed) ? pointsOff(me, fen(typed), -100 * (begun?.less.points ?? 0)) : 0
  return { integral_dk_money: yuan(off), integral_dk_per: yuan(off * 100) }
}

/** Makes an amount payable to a shop. Whoever corrects it, or asks again, has still one thing to pay there. */
export function payAtCounter(me: Member, id: Id, typed: string, withPoints: boolean) {
  const { id: sid, shop_title, shop_logo: piclink } = findRow(shops, id)
  if (sid === me.sid) refuse('不能付款给自己的店铺')
  const price = amountOf(typed)
  const open = openAt(sid, me)
  if (open?.lines[0]?.price === price && open.less.points > 0 === withPoints) return String(open.id)
  if (open) move(open, '已取消', me)
  const points = withPoints ? pointsOff(me, price) : (0 as Fen)
  const sale = place({
    uid: me.id,
    sid,
    kind: KIND.fee,
    money: (price - points) as Fen,
    less: { coupon: 0 as Fen, points, balance: 0 as Fen },
    lines: [{ types: KIND.fee, title: `付款给${shop_title}`, piclink, price, number: 1 }],
  })
  return String(sale.id)
}

/** What a merchant's counter has taken today, the latest first. */
export function takingsOf(me: Member) {
  const { id: sid } = ownShop(me)
  return allOrders()
    .filter((order) => order.sid === sid && isCounterSale(order) && order.times.pay_time >= dayOf(now()))
    .sort((a, b) => b.times.pay_time - a.times.pay_time)
    .map(({ id, uid, lines, times: { pay_time } }) => ({
      ...publicProfileOf(memberById(uid)),
      id,
      money: yuan(lines[0]!.price),
      pay_time,
    }))
}
