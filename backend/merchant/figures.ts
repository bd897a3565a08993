import type { supplierFigures } from '@/api/supplier'
import { yuan } from '@/domain/money'
import { timeText } from '@/domain/time'
import type { Member } from '~/accounts/members'
import { writersTo } from '~/chat/chats'
import { DAY, now } from '~/clock'
import { balance, earned, entriesAbout, held, type Leg } from '~/money/ledger'
import { allOrders, type Order } from '~/orders/all'
import { shopCounters } from '~/orders/lists'
import { ownProducts } from './product-lists'

/** What buyers have paid for an order, payment by payment. What went back since comes off the latest ones. */
function salesOf({ id, times }: Order) {
  if (!times.pay_time) return [] // what it holds of a balance isn't paid yet
  const moved = (legs: Leg[], side: 'from' | 'to') =>
    legs.reduce((sum, leg) => sum + (leg[side] === held(id) ? leg.amount : 0), 0)
  const booked = entriesAbout(id)
  let back = booked.reduce((sum, { cause, legs }) => sum + (cause === '退款' ? moved(legs, 'from') : 0), 0)
  return booked.reverse().map(({ time, legs }) => {
    const came = moved(legs, 'to')
    const amount = Math.max(came - back, 0)
    back -= came - amount
    return { time, amount }
  })
}

/** How a shop is doing, for its owner. */
export function figuresOf(me: Member): typeof supplierFigures {
  const orders = allOrders().filter(({ sid }) => sid && sid === me.sid)
  const sales = orders.flatMap(salesOf)
  const month = (time: number) => timeText(time, 'yyyy-mm')
  const lastMonth = now() - new Date(now() * 1000).getDate() * DAY
  const turnover = (of?: number) =>
    yuan(sales.reduce((sum, { time, amount }) => sum + (!of || month(time) === month(of) ? amount : 0), 0))
  return {
    ...shopCounters(me),
    resources: me.sid ? ownProducts(me).length : 0,
    consultation_volume: writersTo(me.im),
    all_money: turnover(),
    month_money: turnover(now()),
    today_money: turnover(lastMonth),
    closed_payment: me.supply,
    sum_supply: earned(me, 'supply'),
    outstanding_payment: yuan(orders.reduce((sum, { id }) => sum + balance(held(id)), 0)),
  }
}
