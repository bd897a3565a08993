import type { userAddress } from '@/api/user'
import type { Fen } from '@/domain/money'
import type { OrderInfo, Status, Way } from '@/domain/order'
import { type Id, same } from '@/domain/record'
import { type Member, memberById } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { at } from '~/alarms'
import { DAY, now } from '~/clock'
import { refuse } from '~/core'
import type { Account } from '~/money/ledger'
import { EFFECTS, joined, rewardLeader } from './effects'
import { type Side, STEPS, type Step } from './flows'
import type { Bought } from './settling'
import { ownerOf, sidesOf, standIn } from './sides'

/** A product of an order, as it was when it was bought. */
export interface Line {
  id: number
  /** 0: no product, such as a membership. */
  pid: number
  types: number
  title: string
  piclink: string
  sku_cn: string
  /** Of one piece; of points goods in hundredths of points. */
  price: Fen
  number: number
  /** Whose micro-shop it was found in. */
  mid: number
  /** How far its return is, by `RETURN`. */
  back: number
  /** What the buyer has said about it, by its id; whether that has earned a turn of the lucky wheel. */
  review: number
  turn: boolean
}
export type Times = Pick<OrderInfo, 'created_time' | 'update_time' | 'pay_time' | 'mail_time' | 'complete_time'>
export type Codes = Pick<OrderInfo, 'write_code' | 'chain_code' | 'rider_code' | 'receive_code' | 'receiving_code'>

export interface Order extends Bought {
  status: Status
  way: Way
  uid: number
  /** The pickup point, and the group that it is bought with. */
  point: number
  group: number
  lines: Line[]
  /** The coupon, and what was taken off for it, for points and from the balance. */
  coupon: number
  less: Record<'coupon' | 'points' | 'balance', Fen>
  /** Coupons that came with it, or with its reviews. */
  gifts: number[]
  remark: string
  /** What is paid now, of several payments the last; and what of it is still wanted. */
  money: Fen
  due: Fen
  /** The channel; while money is wanted: the proof of a transfer is being looked at. */
  pay: string
  times: Times
  codes: Codes
  to?: typeof userAddress
  /** What only its kind has, as the record shows it. */
  more: Partial<OrderInfo>
  /** What else happens once it is paid, and who gets the money, if it isn't shared out. */
  then?: (channel: string, order: Order) => void
  payee?: Account
}

export const orders = new Map<number, Order>()
/** The newest first. */
export const allOrders = () =>
  [...orders.values()].sort((a, b) => b.times.created_time - a.times.created_time || b.id - a.id)

/** How many pieces of a product somebody has ordered in the last days. */
export const boughtBy = ({ id }: Member, pid: number, days = Number.POSITIVE_INFINITY) =>
  allOrders()
    .filter(({ uid, status, times }) => uid === id && status !== '已取消' && times.created_time > now() - days * DAY)
    .flatMap(({ lines }) => lines.filter((line) => line.pid === pid))
    .reduce((sum, { number }) => sum + number, 0)

/**
 * An order by its id, or by the number that people see, for somebody who has to do with it; `side`: only as that. Nobody
 * else learns that there is one.
 */
export function orderOf(me: Member, id: Id, side?: Side): Order {
  const order = orders.get(Number(id)) ?? allOrders().find(({ oid }) => same(oid, id))
  const sides = order ? sidesOf(order, me) : []
  return order && (side ? sides.includes(side) : sides.length) ? order : refuse('订单不存在')
}

/** The order in which somebody has bought a row. */
export const orderWithRow = (me: Member, row: Id) =>
  allOrders().find(({ uid, lines }) => uid === me.id && lines.some(({ id }) => same(id, row)))

// ---- moving on

/** Whether a step can be taken now. */
export const isOpen = (order: Order, { from, if: holds }: Step) =>
  from.includes(order.status) && (!holds || !!holds(order))
const stepFor = (order: Order, sides: Side[], to?: Status) =>
  STEPS.find((step) => (!to || step.to === to) && step.by.some((side) => sides.includes(side)) && isOpen(order, step))

/** Somebody takes an order to its next status; a refusal when that isn't theirs to do, or not now. */
export function move(order: Order, to: Status, by: Member, told = '') {
  const step = stepFor(order, sidesOf(order, by), to) ?? refuse('订单状态已变化，请刷新后重试')
  if (step.code && order.codes[step.code] && order.codes[step.code] !== told) refuse('核销码错误')
  enter(order, to, by)
}
/** The same for what nobody has to be asked for; answers false when there is nowhere to go. */
export function proceed(order: Order, side: Side, to?: Status, by?: Member) {
  const step = stepFor(order, [side], to)
  if (step) enter(order, step.to, by, side === 'money' ? memberById(order.uid) : by)
  return !!step
}

/** `told`: who knows already. */
function enter(order: Order, to: Status, by?: Member, told = by) {
  order.status = to
  order.times.update_time = now()
  EFFECTS[to]?.(order, by)
  announce(order, told)
  const complete = to === '拼团进行中' ? joined(order) : []
  plan(order)
  for (const one of complete.flatMap((id) => orders.get(id) ?? [])) {
    proceed(one, 'group')
    if (one.id === complete[0]) rewardLeader(one)
  }
}

/** Tells the others who have to do with it. */
function announce({ id, status, uid, sid, seller, helper, lines }: Order, told?: Member) {
  const page = `/pages/order/orderdetail/orderdetail?id=${id}`
  const sides: [Member | undefined, string][] = [
    [memberById(uid), page],
    [ownerOf(sid) ?? memberById(seller), `${page}&sub=supplier`],
    [memberById(helper), `${page}&sub=rider`],
  ]
  for (const [member, link] of sides)
    if (member && member !== told) tell(member, '订单消息', `订单${status}`, lines[0]?.title ?? '', link)
}

/** A side without an account takes its time. */
export const STAND_IN = 20 * 60

/** What happens by itself, as long as the order stays where it is. */
export function plan(order: Order) {
  const { id, status, times } = order
  const later = (time: number, step: Step, by?: Member) =>
    at(time, id, () => order.status === status && isOpen(order, step) && enter(order, step.to, by))
  const steps = STEPS.filter((step) => isOpen(order, step))
  for (const step of steps) {
    const { after } = step
    if (after) later(times.update_time + (typeof after === 'number' ? after : after(order)), step)
  }
  const next = steps.find(({ by }) => standIn(order, by))
  const who = next && standIn(order, next.by)
  if (next) later(now() + STAND_IN, next, who === true ? undefined : who)
}
