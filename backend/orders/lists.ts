import { isGoingBack, type OrderInfo, type Status } from '@/domain/order'
import { isReviewed } from '@/domain/order-progress'
import { KIND } from '@/domain/product'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import { takesPart } from '~/promotions/auctions'
import type { Side } from './flows'
import { allOrders } from './order'
import { recordOf } from './record'
import { sidesOf } from './sides'

const at =
  (...some: Status[]) =>
  ({ status }: OrderInfo) =>
    some.includes(status)
const toPay = at('未支付', '已付定金', '已付一期款', '已付二期款', '已付三期款')
/** What was bought, or whoever has run an errand. */
const toReview = (order: OrderInfo) =>
  order.types === KIND.errand
    ? order.status === '已完成' && !order.is_review
    : order.product.some((row) => isReviewed(order, row) && !row.is_review)
const inService = (order: OrderInfo) => order.status === '售后中' || order.is_return

/** What the tabs of all lists hold that aren't called like a status. */
const TABS: Record<string, (order: OrderInfo) => unknown> = {
  未支付: toPay,
  待付款: toPay,
  待下单: toPay,
  已支付: at('已支付', '拼团进行中'),
  已发货: at('已发货', '已领取', '用户自提'),
  进行中: at('已领取', '配送中'),
  已送达: at('已完成'),
  待评价: toReview,
  已退单: ({ product }) => product.some((row) => row.status),
  售后: inService,
  已获拍: ({ is_pay }) => is_pay,
  待提货订单: at('用户自提'),
  已提货订单: at('已完成'),
  // as those see it who have sold it at a store
  待送货: ({ status, is_lifting }) => status === '已支付' && is_lifting === 2,
  退货中: ({ is_return }) => is_return,
  // it is the shop's turn; what is all on its way back stands among the returns
  待服务: (order) =>
    !isGoingBack(order) && (at('已支付', '已接单')(order) || (order.status === '已发货' && order.is_chain)),
}
export const isIn = (order: OrderInfo, tab: string) => !tab || !!(TABS[tab]?.(order) ?? order.status === tab)

interface Filter {
  status: string
  /** A part of the number that people see. */
  oid: string
  types: string
  is_pay: string
}
/** The orders that somebody has as a buyer, a merchant, a keeper or a rider; the newest first. */
export const ordersFor = (
  me: Member,
  side: Side,
  { status = '', oid = '', types = '', is_pay = '' }: Partial<Filter>,
) =>
  allOrders()
    .filter((order) => sidesOf(order, me).includes(side))
    .filter((order) => says(oid, order.oid) && (!types || order.kind === Number(types)))
    .map((order) => recordOf(order, me))
    .filter((order) => isIn(order, status) && (is_pay !== '1' || order.is_pay))
/** What was bought in somebody's micro-shop. */
export const ordersThrough = (me: Member, status = '') =>
  allOrders()
    .filter(({ lines }) => lines.some(({ mid }) => mid === me.id))
    .map((order) => recordOf(order, me))
    .filter((order) => isIn(order, status))

/** The badges of a member: a tab, and of which kind. */
const COUNTERS = {
  my_order_num_1: ['未支付'],
  my_order_num_2: ['已支付'],
  my_order_num_3: ['已发货'],
  my_order_num_4: ['待评价'],
  my_order_num_5: ['售后'],
  my_order_num_9: ['未支付', KIND.auction],
  my_order_num_10: ['已获拍', KIND.auction],
  my_receiving_order_num_0: ['未支付', KIND.service],
  my_receiving_order_num_1: ['已支付', KIND.service],
  my_receiving_order_num_2: ['已接单', KIND.service],
  my_receiving_order_num_3: ['服务中', KIND.service],
  my_receiving_order_num_4: ['待评价', KIND.service],
  my_receiving_order_num_5: ['售后', KIND.service],
  my_new_order_num_1: ['待下单', KIND.errand],
  my_new_order_num_2: ['进行中', KIND.errand],
  my_new_order_num_3: ['已送达', KIND.errand],
} satisfies Partial<Record<keyof Member, [tab: string, kind?: number]>>
/** Those of a merchant. */
const SHOP_COUNTERS = {
  order_quantity: [''],
  my_order_num_1: ['待付款'],
  my_order_num_2: ['待服务'],
  my_order_num_3: ['售后'],
  my_order_num_4: ['待评价'],
}

const count = <K extends string>(all: OrderInfo[], by: Record<K, (string | number)[]>) =>
  Object.fromEntries(
    Object.entries<(string | number)[]>(by).map(([field, [tab, kind]]) => [
      field,
      all.filter((order) => isIn(order, String(tab)) && (kind === undefined || order.types === kind)).length,
    ]),
  ) as Record<K, number>

export const counters = (me: Member): Partial<Member> => ({
  ...count(ordersFor(me, 'buyer', {}), COUNTERS),
  my_order_num_8: takesPart(me).length,
})
export const shopCounters = (me: Member) => count(ordersFor(me, 'shop', {}), SHOP_COUNTERS)
