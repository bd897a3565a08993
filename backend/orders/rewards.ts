import { yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import type { Id } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { refuse } from '~/core'
import { fundOf, held, isBooked, type Leg, legsOf, total } from '~/money/ledger'
import { payablesOf } from '~/money/payments'
import { offered, receive } from '~/promotions/coupons'
import { findRow } from '~/rows'
import { claimsLeft, instalments, moneyBack } from './contracts'
import { isFromStock, type Order, orders } from './order'
import { orderWithTurn } from './reviews'
import { claim, claimed, EARN_NOTHING, POINTS, type Reward } from './settling'

/** Whoever pays so much gets this coupon for the next time. */
const LEAST = 99_00
const COUPON = 19

/** What the buyer has paid by now. */
export const spent = ({ id, paid }: Order) =>
  paid.reduce((sum, { from, to, amount }) => sum + (to === held(id) && from !== 'income' ? amount : 0), 0)
/**
 * What of it earns something: nothing that has come back, nor what a micro-shop has added, whose owner could buy there and
 * get it back.
 */
const rewarded = (order: Order) =>
  spent(order) - moneyBack(order) - order.lines.reduce((sum, { profit, number }) => sum + profit * number, 0)

/** Contracts and presales bring points with each payment: this is the last one. */
function lastPayment(order: Order) {
  const payments = order.kind === KIND.contract ? instalments(order).length : order.more.down_pay ? 2 : 1
  return POINTS[payments - 1] ?? 'points'
}
/** A point for each yuan that hasn't brought one before, in hundredths. */
function pointsOf(order: Order) {
  const legs = (what: Reward) => legsOf(`claim ${order.id} ${what}`)
  if (hasPoints(order)) return total(legs(lastPayment(order)))
  const before = total(POINTS.flatMap(legs))
  const known = before && Math.round((before * claimsLeft(order)) / total(claimed(order)))
  return Math.max(Math.floor(rewarded(order) / 100) * 100 - known, 0)
}
const hasPoints = (order: Order) => isClaimed([order], lastPayment(order))

const withCoupon = (all: Order[]) => all.filter((order) => rewarded(order) >= LEAST)
const isClaimed = (all: Order[], what: Reward) => all.every(({ id }) => isBooked(`claim ${id} ${what}`))

/**
 * The one that has earned a turn of the wheel, one for each payment. Points can be spent before the order is given back:
 * they come off the money then, so there must be more of that than the best prize is worth.
 */
const withTurn = (all: Order[]) => all.filter((order) => spent(order) >= 1_00).slice(0, 1)

/** The orders that were paid under an id, as far as they earn something. Of what comes back there is nothing to claim. */
const paidUnder = (me: Member, id: Id) =>
  payablesOf(me, id)
    .flatMap((one) => orders.get(one.id) ?? [])
    .filter(({ uid, times, status }) => uid === me.id && times.pay_time && status !== '已取消')
    .filter((order) => !EARN_NOTHING.includes(order.kind) && !isFromStock(order))
    .filter(({ lines }) => lines.every(({ back }) => !back))

/** What a payment has earned, as its result shows it. */
export function rewardsOf(me: Member, id: Id) {
  const all = paidUnder(me, id)
  const coupon = findRow(offered(me), COUPON)
  const fromBalance = all.reduce((sum, { less }) => sum + less.balance, 0)
  return {
    is_money: fromBalance ? 1 : 0,
    money_dk_money: yuan(fromBalance),
    money_cn: '余额',
    send_score: yuan(all.reduce((sum, order) => sum + pointsOf(order), 0)),
    send_score_cn: '积分',
    is_send_score: Number(all.every(hasPoints)),
    dzp: { id: withTurn(all).length, score: yuan(88_00), balance_type_cn: '积分' },
    is_dzp: Number(isClaimed(withTurn(all), 'prize')),
    packet_xf: withCoupon(all).map((order) => ({
      ...coupon,
      cdn_sid: coupon.sid,
      id: order.id,
      is_lq: Number(isClaimed([order], 'coupon')),
    })),
  }
}

/** Gives points for what was paid, or those that the wheel has stopped at; once each. */
function give(
  me: Member,
  all: Order[],
  what: (order: Order) => Reward,
  title: string,
  points: (order: Order) => number,
) {
  const legs = (order: Order): Leg[] => [{ from: 'points', to: fundOf(me, 'integral'), amount: points(order) }]
  const given = all.filter((order) => claim(order, what(order), legs(order), title))
  if (!given.length) refuse('奖励已领取或订单未支付')
}
export const claimPoints = (me: Member, id: Id) => give(me, paidUnder(me, id), lastPayment, '购物送积分', pointsOf)
/** One turn for each payment, and one for each review that has earned it, which goes by the row. */
export function claimPrize(me: Member, id: Id, points: number) {
  const reviewed = orderWithTurn(me, id)
  const all = reviewed ? [reviewed] : withTurn(paidUnder(me, id))
  give(
    me,
    all,
    () => (reviewed ? `review ${Number(id)}` : 'prize'),
    '幸运大转盘',
    () => points * 100,
  )
}

/** `chosen`: one coupon, by the order that has earned it; 0 for all. */
export function claimCoupons(me: Member, id: Id, chosen: Id) {
  const open = withCoupon(paidUnder(me, id))
    .filter((order) => !Number(chosen) || order.id === Number(chosen))
    .filter((order) => claim(order, 'coupon', [], '消费优惠券'))
  if (!open.length) refuse('优惠券已领取')
  for (const order of open) order.gifts.push(receive(me, findRow(offered(me), COUPON)))
}
