/** What the buyer is told of an order's products beside its state. */
import type { OrderInfo, orderRow } from './order'
import type { Action, OrderButton } from './order-buttons'
import { KIND } from './product'

type Row = typeof orderRow

const REVIEWED: number[] = [KIND.ordinary, KIND.member, KIND.pass, KIND.writeOff, KIND.service]
/** Whether a row of an order can have a review; `is_review` tells whether it has. */
export const isReviewed = (order: OrderInfo, row: Row) =>
  order.status === '已完成' && !row.status && REVIEWED.includes(row.types)

/** Errands have no product that could have a review; their rider has one. */
export const isUnrated = ({ types, status, is_review }: OrderInfo) =>
  types === KIND.errand && status === '已完成' && !is_review

/** How the group is doing with which something is bought. */
export const groupState = ({ groups }: OrderInfo) => ['拼团进行中', '拼团已完成'][groups.status] ?? '拼团已结束'

/**
 * What the buyer is told beside the state of an order: how far returns, reviews and its group are, or only those of some
 * `rows`. A tap shows more.
 */
export function progressOf(order: OrderInfo, rows?: Row[]): OrderButton[] {
  if (isUnrated(order)) return [{ text: '待评价', does: 'review' }]
  const all = new Map<string, OrderButton & { rows: Row[] }>()
  const tell = (text: string, does: Action, row: Row) => {
    const same = all.get(text)
    if (same) same.rows.push(row)
    else all.set(text, { text, does, rows: [row] })
  }
  for (const row of rows ?? order.product) {
    if (row.status && row.order_return) tell(row.order_return, 'return', row)
    if (isReviewed(order, row)) tell(row.is_review ? '已评价' : '待评价', 'review', row)
  }
  if (rows || order.types !== KIND.group || !order.groups.id) return [...all.values()]
  const state = groupState(order)
  return [{ text: state === order.status ? '拼团信息' : state, does: 'openGroup' }, ...all.values()]
}
