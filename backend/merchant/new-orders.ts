/** New orders ring at their merchant's until they have been looked at. */
import type { OrderInfo } from '@/domain/order'
import type { Member } from '~/accounts/members'
import { allOrders, orders } from '~/orders/all'
import '~/orders/past'

/** By their ids; what was ordered before anybody came is no news. */
const seen = new Set(orders.keys())
/** Paid, and nothing has been done for it yet. */
const isWaiting = ({ status }: Pick<OrderInfo, 'status'>) => status === '已支付' || status === '已接单'

/** The numbers of those that a merchant doesn't know of. */
export const newOrders = ({ sid }: Member) =>
  allOrders()
    .filter((order) => sid && order.sid === sid && isWaiting(order) && !seen.has(order.id))
    .map(({ oid }) => oid)

/** The merchant has them on the screen. One that was still to be paid rings once it is. */
export function look(shown: OrderInfo[]) {
  for (const order of shown) if (isWaiting(order)) seen.add(order.id)
  return shown
}
