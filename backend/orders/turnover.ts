import { entriesAbout, held, type Leg } from '~/money/ledger'
import type { Order } from './order'

/** What buyers have paid for an order, payment by payment. What went back since comes off the latest ones. */
export function salesOf({ id, times }: Order) {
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
