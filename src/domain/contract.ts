/** What a contract between the company and a customer is called in each state. */
import { fen, grouped, type Yuan } from './money'
import { timeText } from './time'

/** In how many instalments it is paid. */
export const PLANS = ['一期', '二期', '三期', '四期']

export const FOREVER = 100
/** For how many years it holds from the signature on; 0 where nothing was said. */
export const TERMS = [FOREVER, 1, 2, 3, 4, 5]
export function termText(term: number) {
  if (!term) return '----'
  return term === FOREVER ? '无期限' : `${term}年`
}

const STATES = ['待审核', '已审核', '已签约']
/** `admin_remark`: why it was refused. */
export const stateOf = ({ is_check, admin_remark }: { is_check: number; admin_remark: string }) =>
  admin_remark ? '已驳回' : (STATES[is_check] ?? STATES[0]!)

/** `oid` -1: all that was paid has come back. */
interface Signed {
  oid: number
  order: { status: string; return_order: Yuan; contract_time1: number; pay_time: number } | null
}
const OWED: Record<string, string> = {
  未支付: '一期款未支付',
  已付一期款: '二期款未支付',
  已付二期款: '三期款未支付',
  已付三期款: '尾款未支付',
}
const SETTLED = ['已支付', '已完成']
/** What is owed next, or how else it stands. */
export function paymentOf({ oid, order }: Signed): { text: string; isOwed?: true } {
  if (oid === -1 || (oid > 0 && order?.status === '已完成' && fen(order.return_order) > 0)) return { text: '已退款' }
  const status = oid > 0 ? (order?.status ?? '') : ''
  const owed = OWED[status]
  if (owed) return { text: owed, isOwed: true }
  if (status === '已取消') return { text: '已取消' }
  return { text: SETTLED.includes(status) ? '已结清' : '待生效' }
}
/** It takes effect with the first payment. */
export function validFrom({ order }: Signed) {
  const isPaid = order && order.status !== '未支付' && (order.status in OWED || SETTLED.includes(order.status))
  return (isPaid && timeText(order.contract_time1 || order.pay_time, 'yyyy-mm-dd')) || '----'
}

/** A total at a glance, and its unit: 3.6 and 万. */
export function shortSum(money: Yuan): [figure: string, unit: string] {
  const sum = fen(money) / 100
  if (sum >= 1e8) return [String(Math.round(sum / 1e7) / 10), '亿']
  return sum >= 1e4 ? [String(Math.round(sum / 1e3) / 10), '万'] : [grouped(sum), '']
}
