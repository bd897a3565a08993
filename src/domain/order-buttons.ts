import { deliveryStatusCn, familyOf, type OrderInfo, type orderRow, type ShownStatus, type Way, wayOf } from './order'
import { isPurchase, stopsOf } from './order-stops'
import { KIND } from './product'
import { type Id, same } from './record'

/** Who looks at an order; `detail` is its page as the buyer sees it. */
export type View = 'buyer' | 'detail' | 'merchant' | 'keeper' | 'rider'

/** What a button does; a text without action has none. */
export type Action =
  | 'call'
  | 'copy'
  // the buyer pays, cancels and follows
  | 'pay'
  | 'payAuction'
  | 'payRest'
  | 'cancel'
  | 'cancelPresale'
  | 'cancelVisit'
  | 'cancelErrand'
  | 'track'
  | 'chooseParcel'
  | 'trackSupply'
  | 'receive'
  | 'complete'
  | 'buyAgain'
  | 'openGroup'
  | 'contactShop'
  | 'return'
  | 'review'
  | 'askService'
  | 'cancelService'
  // merchants and pickup points
  | 'ship'
  | 'callToCounter'
  | 'setOut'
  | 'handOver'
  | 'confirmBooking'
  | 'finishPickup'
  // riders
  | 'take'
  | 'pickUp'
  | 'deliver'
  | 'prove'

export interface OrderButton {
  text: string
  does?: Action
  /** Not what one is most likely to want. */
  plain?: boolean
  /** The number to call or the text to copy. */
  value?: string
  /** A code has to be typed first. */
  code?: boolean
  /** From when on it works, in Unix seconds. */
  from?: number
}

/** These take an order further; everything else is plain. */
const FORWARD: Action[] = [
  ...(['pay', 'payAuction', 'payRest', 'receive', 'complete'] as const),
  ...(['ship', 'callToCounter', 'setOut', 'handOver', 'confirmBooking', 'finishPickup'] as const),
  ...(['take', 'pickUp', 'deliver', 'prove'] as const),
]
const ranked = (button: OrderButton) => ({ ...button, plain: !button.does || !FORWARD.includes(button.does) })

interface Rule extends OrderButton {
  /** Any when left out. Riders go by the status that they are shown. */
  at?: ShownStatus[]
  kinds?: (kind: number) => boolean
  way?: Way[]
  if?: (order: OrderInfo) => unknown
  /** Buyers' buttons: on the card unless told otherwise. */
  on?: 'detail' | 'both'
  /** What depends on the order; without it there is no button. */
  with?: (order: OrderInfo) => Partial<OrderButton> | 0 | '' | false | undefined
}

const { contract, service, extraHour, storeBooking, errand, secondHand } = KIND
const are =
  (...kinds: number[]) =>
  (kind: number) =>
    kinds.includes(kind)
const not =
  (...kinds: number[]) =>
  (kind: number) =>
    !kinds.includes(kind)
/** Kinds without rules of their own for buyers. */
const rest = (...except: number[]) => not(storeBooking, service, extraHour, errand, ...except)
const goods = (kind: number) => familyOf(kind) === 'goods'

/** Products on their way back are not handed over. An errand has none. */
const hasGoods = ({ product }: OrderInfo) => !product.length || product.some((row) => !row.status)
const phone = (value: string | undefined) => value && { value }
const from = (order: OrderInfo) => phone(stopsOf(order)[0]?.tel)
const to = (order: OrderInfo) => phone(stopsOf(order)[1]?.tel)
const secret = (text: string, value: string | 0) => value && { text: text + value, value }
const doctor = (order: OrderInfo) => ({ value: order.receiving_tel })
const tracking = (order: OrderInfo): { does: Action } | false => {
  if (order.types === KIND.supplyChain) return order.jh_status >= 4 && { does: 'trackSupply' }
  if (['', '0', '骑手配送'].includes(order.mail_oid)) return false
  return { does: order.kd_ar.length ? 'chooseParcel' : 'track' }
}

const BUYER: Rule[] = [
  { text: '取消支付', does: 'cancel', at: ['未支付'], kinds: rest(KIND.auction, contract), on: 'both' },
  {
    text: '取消支付',
    does: 'cancel',
    at: ['未支付'],
    kinds: are(storeBooking, service, extraHour),
    on: 'detail',
  },
  { text: '取消支付', does: 'cancelErrand', at: ['未支付'], kinds: are(errand), on: 'both' },
  { text: '取消订单', does: 'cancelErrand', at: ['待领单'], kinds: are(errand) },
  { text: '去支付', does: 'pay', at: ['未支付'], kinds: not(KIND.auction), on: 'both' },
  { text: '去支付', does: 'payAuction', at: ['未支付'], kinds: are(KIND.auction) },

  {
    text: '取件码',
    does: 'copy',
    at: ['已领取', '配送中'],
    kinds: are(errand),
    if: (order) => !isPurchase(order),
    with: (order) => secret('取件码', order.run_is_check && order.receive_code),
  },
  {
    text: '核销码',
    does: 'copy',
    at: ['已领取', '配送中'],
    kinds: are(errand),
    with: (order) => secret('核销码', order.run_is_check && order.rider_code),
  },

  { text: '待接单', at: ['已支付'], kinds: are(service) },
  { text: '联系医师', does: 'call', at: ['已接单', '服务中', '已完成', '售后中'], kinds: are(service), with: doctor },
  { text: '联系医师', does: 'call', at: ['已支付', '已接单', '服务中'], kinds: are(extraHour), with: doctor },
  { text: '取消订单', does: 'cancelVisit', at: ['已支付', '已接单', '服务中'], kinds: are(service) },
  { text: '申请售后', does: 'askService', at: ['已完成'], kinds: are(service), if: (order) => order.is_sale_service },
  { text: '取消售后', does: 'cancelService', at: ['售后中'], kinds: are(service) },
  { text: '确认完成', does: 'complete', at: ['待确认'], kinds: are(service) },

  { text: '支付二期款', does: 'pay', at: ['已付一期款'], kinds: are(contract), on: 'both' },
  { text: '支付三期款', does: 'pay', at: ['已付二期款'], kinds: are(contract), on: 'both' },
  { text: '支付尾款', does: 'pay', at: ['已付三期款'], kinds: are(contract), on: 'both' },

  { text: '待发货', at: ['已支付'], kinds: rest(contract, KIND.activity, secondHand), way: ['post'] },
  { text: '查看物流', at: ['已发货'], kinds: rest(), with: tracking, on: 'both' },
  { text: '查看物流', at: ['已完成'], kinds: rest(), with: tracking },
  {
    text: '确认收货',
    does: 'receive',
    at: ['已发货'],
    kinds: rest(),
    with: (order) => ({ text: wayOf(order) === 'counter' ? '确认取餐' : '确认收货' }),
  },
  { text: '确认收货', does: 'receive', at: ['用户自提'], kinds: are(secondHand) },
  {
    text: '再次购买',
    does: 'buyAgain',
    at: ['已完成'],
    kinds: rest(KIND.course, KIND.fee, contract, KIND.activity, secondHand),
    if: (order) => order.product[0]?.pid,
  },
  { text: '退货中', kinds: rest(), if: (order) => order.is_return },
  {
    text: '拼团进行中',
    does: 'openGroup',
    kinds: are(KIND.group),
    with: ({ groups }) => groups.id && { text: ['拼团进行中', '拼团已完成'][groups.status] ?? '拼团已结束' },
  },
  {
    text: '支付尾款',
    does: 'payRest',
    at: ['已付定金'],
    kinds: are(KIND.presale),
    with: (order) => ({ from: order.delivery_date }),
  },
  { text: '取消预售', does: 'cancelPresale', at: ['已付定金'], kinds: are(KIND.presale) },

  {
    text: '申请售后',
    does: 'return',
    at: ['已发货'],
    kinds: goods,
    way: ['rider', 'shop'],
    if: hasGoods,
    on: 'detail',
  },
  { text: '联系商家', does: 'contactShop', at: ['已发货'], kinds: goods, way: ['rider', 'shop'], on: 'detail' },
  {
    text: '联系骑手',
    does: 'call',
    at: ['已发货'],
    kinds: goods,
    way: ['rider', 'shop'],
    with: (order) => phone(order.rider_uid_tel),
    on: 'detail',
  },
]

const MERCHANT: Rule[] = [
  { text: '拼团进行中', at: ['拼团进行中'] },
  { text: '发货', does: 'ship', at: ['已支付'], kinds: goods, way: ['post'], if: hasGoods },
  { text: '通知取餐', does: 'callToCounter', at: ['已支付'], kinds: goods, way: ['counter'], if: hasGoods },
  { text: '完成取餐', does: 'handOver', at: ['已发货'], kinds: goods, way: ['counter'], if: hasGoods },
  { text: '开始配送', does: 'setOut', at: ['已支付'], kinds: goods, way: ['shop'], if: hasGoods },
  { text: '确认完成', does: 'handOver', code: true, at: ['已发货'], kinds: goods, way: ['shop'] },
  {
    text: '待收货',
    at: ['已发货'],
    kinds: (kind) => goods(kind) && kind !== KIND.booking,
    way: ['post'],
    if: (order) => !order.is_return,
  },
  { text: '待确认', at: ['已发货'], kinds: are(KIND.booking, storeBooking) },
  { text: '确认预约', does: 'confirmBooking', at: ['已支付'], kinds: are(storeBooking), if: hasGoods },
]

const KEEPER: Rule[] = [{ text: '确认自提', does: 'finishPickup', at: ['用户自提'], if: hasGoods }]

/** The rider types the buyer's code at the door; errands and second-hand goods may do without. */
const atDoor = ({ types, run_is_check }: OrderInfo) => ({ code: not(errand, secondHand)(types) || run_is_check === 1 })
const RIDER: Rule[] = [
  { text: '接单', does: 'take', at: ['待接单', '待领单'], if: (order) => !order.is_return },
  {
    text: '确认取单',
    does: 'pickUp',
    at: ['已领取'],
    if: (order) => !isPurchase(order) && hasGoods(order),
    with: (order) => ({ code: order.run_is_check === 1 }),
  },
  // what was bought is proven and handed over in one
  { text: '确认送达', does: 'prove', at: ['已领取', '配送中'], if: isPurchase, with: atDoor },
  { text: '确认送达', does: 'deliver', at: ['配送中'], if: (order) => !isPurchase(order), with: atDoor },
  { text: '取货电话', does: 'call', at: ['已领取', '配送中'], kinds: are(errand, secondHand), with: from },
  { text: '联系商家', does: 'call', at: ['已领取', '配送中'], kinds: not(errand, secondHand), with: from },
  {
    text: '送货电话',
    does: 'call',
    at: ['已领取', '配送中'],
    kinds: are(errand),
    with: (order) => to(order) && { ...to(order), text: isPurchase(order) ? '联系电话' : '送货电话' },
  },
  { text: '联系买家', does: 'call', at: ['已领取', '配送中'], kinds: not(errand), with: to },
]

const RULES: Record<View, Rule[]> = {
  buyer: BUYER.filter((rule) => rule.on !== 'detail'),
  detail: BUYER.filter((rule) => rule.on),
  merchant: MERCHANT,
  keeper: KEEPER,
  rider: RIDER,
}

/** What can be done with an order, and what there is to say about it. `me`: only the rider who has taken it goes on. */
export function buttonsOf(order: OrderInfo, view: View, me?: Id): OrderButton[] {
  const status = view === 'rider' ? deliveryStatusCn(order) : order.status
  if (view === 'rider' && order.rider_uid && !same(order.rider_uid, me)) return []
  // a proof of payment is being looked at
  if (order.status === '未支付' && order.pay) return []
  return RULES[view].flatMap(({ at, kinds, way, if: holds, with: more, on, ...button }) => {
    if (at && !at.includes(status)) return []
    if ((kinds && !kinds(order.types)) || (way && !way.includes(wayOf(order))) || (holds && !holds(order))) return []
    const details = more ? more(order) : {}
    return details ? [ranked({ ...button, ...details })] : []
  })
}

const REVIEWED: number[] = [KIND.ordinary, KIND.member, KIND.pass, KIND.writeOff, service]
/** Whether a row of an order can have a review; `is_review` tells whether it has. */
export const isReviewed = (order: OrderInfo, row: typeof orderRow) =>
  order.status === '已完成' && !row.status && REVIEWED.includes(row.types)

/** What the buyer can do with one row of an order. */
export function rowButtonsOf(order: OrderInfo, row: typeof orderRow): OrderButton[] {
  const buttons: OrderButton[] = []
  if (row.order_return && order.types !== extraHour) buttons.push({ text: row.order_return, does: 'return' })
  if (isReviewed(order, row)) buttons.push({ text: row.is_review ? '已评价' : '待评价', does: 'review' })
  return buttons.map(ranked)
}
