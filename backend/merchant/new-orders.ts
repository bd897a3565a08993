/** New orders ring at their merchant's until they have been looked at. */
import type { OrderInfo } from '@/domain/order'
import type { Member } from '~/accounts/members'
import { allOrders, isCounterSale, type Order, orders } from '~/orders/order'
import '~/orders/past'

/** By their ids; what was ordered before anybody came is no news. */
const seen = new Set(orders.keys())
/** Paid, and nothing has been done for it yet. */
const isWaiting = ({ status }: Pick<OrderInfo, 'status'>) => status === '已支付' || status === '已接单'

/** What was paid at the counter waits for nobody. */
const isTaken = (order: Order) => order.status === '已完成' && isCounterSale(order)

/** The numbers of those that a merchant doesn't know of. Of what was paid at the counter this is told once. */
export function newOrders({ sid }: Member) {
  const all = allOrders().filter((order) => sid && order.sid === sid && !seen.has(order.id))
  const taken = all.filter(isTaken)
  for (const { id } of taken) seen.add(id)
  return [...taken, ...all.filter(isWaiting)].map(({ oid }) => oid)
}

/** The merchant has them on the screen. One that was still to be paid rings once it is. */
export function look(shown: OrderInfo[]) {
  for (const order of shown) if (isWaiting(order)) seen.add(order.id)
  return shown
}
