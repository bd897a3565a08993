import { fen, isAmount, yuan } from '@/domain/money'
import type { extraItem } from '@/domain/order'
import { KIND } from '@/domain/product'
import { same } from '@/domain/record'
import { type Member, memberById } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { now } from '~/clock'
import { refuse } from '~/core'
import { book, held, isBooked } from '~/money/ledger'
import { charge } from '~/money/payments'
import { orderOf, visitPage } from '~/orders/moves'
import { allOrders, type Order } from '~/orders/order'
import { settle } from '~/orders/settling'
import { newId } from '~/rows'

type Extra = typeof extraItem

/**
 * What a worker does beyond what was booked. The buyer pays it by itself, as long as the visit isn't cancelled; from then
 * on its money is that of the visit.
 */
export function addExtra(me: Member, id: string, title: string, money: string) {
  const order = orderOf(me, id, 'helper')
  if (order.kind !== KIND.service || !['已接单', '服务中'].includes(order.status))
    refuse('订单状态已变化，请刷新后重试')
  if (!title) refuse('请输入项目名称')
  if (!isAmount(money)) refuse('请输入正确的项目金额')
  const item: Extra = { id: newId(), oid: '', title, money: yuan(fen(money)), is_pay: 0, pay_time: 0, pay: '' }
  item.oid = `Z${now()}${item.id}`
  order.more.receiving_additions_ar = [...extrasOf(order), item]
  charge(payable(order, item))
  tell(memberById(order.uid)!, '订单消息', `师傅添加了增项，待支付 ${item.money} 元`, title, visitPage(order.id))
}
const extrasOf = ({ more }: Order) => more.receiving_additions_ar ?? []

function payable(order: Order, item: Extra): Parameters<typeof charge>[0] {
  const price = fen(item.money)
  const { id, oid, title } = item
  return {
    ...{ id, oid, title, types: KIND.fee, money: price, locked: false, until: Number.POSITIVE_INFINITY, not: [] },
    payer: memberById(order.uid),
    about: { table: 'receiving_additions', order: { did: order.id } },
    get due() {
      const isWanted = extrasOf(order).includes(item) && !item.is_pay && order.status !== '已取消'
      return isWanted ? price : fen(0)
    },
    get pay() {
      return item.pay
    },
    get pay_time() {
      return item.pay_time
    },
    wait(channel) {
      item.pay = channel
    },
    paid(channel, legs) {
      Object.assign(item, { is_pay: 1, pay: channel, pay_time: now() })
      const about = { title, order: order.id, oid: order.oid, cause: '商城购物' } as const
      book(`extra ${id}`, [{ from: held(id), to: held(order.id), amount: price }], about)
      order.paid.push(...legs.map((leg) => ({ ...leg, to: held(order.id) })))
      if (isBooked(`settle ${order.id}`)) settle(order, `extra ${id}`)
      tell(memberById(order.helper)!, '订单消息', `增项已支付 ${item.money} 元`, title, visitPage(order.id))
    },
  }
}

/** One that nobody has paid, or is about to, can be taken back. */
export function dropExtra(me: Member, id: string) {
  const order = allOrders().find((one) => one.helper === me.id && extrasOf(one).some((item) => same(item.id, id)))
  const item = order && extrasOf(order).find((one) => same(one.id, id))
  if (!order || !item) return refuse('增项不存在')
  if (item.pay) refuse(item.is_pay ? '该增项已支付' : '付款凭证正在审核，暂不能删除')
  order.more.receiving_additions_ar = extrasOf(order).filter((one) => one !== item)
}
