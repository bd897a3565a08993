import { yuan } from '@/domain/money'
import type { OrderInfo } from '@/domain/order'
import type { Id } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { ordersUnder } from '~/money/payments'
import { orderOf } from './moves'
import { recordOf } from './record'

/**
 * An order as its page shows it. Of several that are paid at once it is the first that waits for money, with all that they
 * take from the balance.
 */
export function detailOf(me: Member, id: Id): OrderInfo {
  const all = ordersUnder(id).map((one) => orderOf(me, one))
  const open = all.filter(({ status }) => status === '未支付')
  const record = recordOf(open[0] ?? all[0]!, me)
  if (open.length < 2) return record
  const balance = open.reduce((sum, { less }) => sum + less.balance, 0)
  return { ...record, is_money: balance ? 1 : 0, money_dk_money: yuan(balance) }
}
