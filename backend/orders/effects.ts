import { fen, yuan } from '@/domain/money'
import { familyOf, type Status } from '@/domain/order'
import { RETURN } from '@/domain/order-return'
import { KIND } from '@/domain/product'
import { type Member, memberById } from '~/accounts/members'
import { at } from '~/alarms'
import { now } from '~/clock'
import { balance, book, held } from '~/money/ledger'
import { giveCouponBack } from '~/promotions/coupons'
import { isComingBack } from './flows'
import type { Order } from './orders'
import { allRows, payDelivery, RETURNABLE, refund, settle } from './settling'
import { giveBack } from './stock'

/** Kept of the price of a home service when it is cancelled after somebody has taken it. */
const DOOR_PRICE = yuan(20_00)

/** Whoever takes an order has it from then on. */
function taken(order: Order, by?: Member) {
  if (by) order.helper = by.id
  order.times.mail_time = now()
}

/** Nothing of it has been sent, so everything goes back to where it came from. */
function cancelled(order: Order, by?: Member) {
  order.due = fen(0)
  const fee = by?.id === order.uid ? fen(order.more.door_price ?? 0) : 0
  refund(order, allRows(order), fee)
  giveBack(order.lines.filter(({ back }) => back !== RETURN.refunded))
  if (order.coupon) giveCouponBack(memberById(order.uid)!, order.coupon)
}

/** Everybody gets their share; of goods only when they can't come back any more, of passes when they are first used. */
function finished(order: Order) {
  const { id, kind, way, helper, times } = order
  times.complete_time ||= now()
  if (way === 'rider' && helper && familyOf(kind) === 'goods') payDelivery(order)
  if (familyOf(kind) === 'goods' || kind === KIND.contract)
    at(times.complete_time + RETURNABLE, id, () => settleLater(order))
  else if (kind !== KIND.pass && kind !== KIND.writeOff) earn(order)
}
/** An open return comes first; it asks again when it ends. */
export const settleLater = (order: Order) => !isComingBack(order) && earn(order)

/** The money belongs to whoever has earned it. */
export function earn(order: Order) {
  const { id, oid, payee, lines } = order
  if (!payee) return settle(order)
  const legs = [{ from: held(id), to: payee, amount: balance(held(id)) }]
  return book(`settle ${id}`, legs, { title: lines[0]?.title ?? '', cause: '收入', order: id, oid })
}

/** What changes when an order comes to a status, and who has brought it there. */
export const EFFECTS: Partial<Record<Status, (order: Order, by?: Member) => void>> = {
  已领取: taken,
  已接单(order, by) {
    taken(order, by)
    order.more.door_price = DOOR_PRICE
  },
  已发货(order) {
    order.times.mail_time ||= now()
  },
  已取消: cancelled,
  已完成: finished,
}
