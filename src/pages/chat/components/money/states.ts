/** What the cards of red packets and transfers say about them. */
import type { transferOrder } from '@/api/chat'
import type { Card } from '@/common/chat/cards'
import { unitOf } from '@/domain/money'
import { type Id, same } from '@/domain/record'
import { store } from '@/store'

type Order = typeof transferOrder
export interface MoneyState {
  text: string
  /** There is nothing left to take: the card is drawn paler. */
  spent: boolean
}
const OPEN = '领取红包'

export function packetState(order: Order | undefined, me: Id): MoneyState {
  const text = packetText(order, me)
  return { text, spent: text !== OPEN }
}
function packetText(order: Order | undefined, me: Id) {
  if (order?.status === 1) return '已领取'
  if (order?.status === 2) return '已过期'
  if (order?.status !== 4) return OPEN
  if (order.order_list.length && order.order_list.length === order.number) return '已领完'
  if (order.order_list.some(({ uid }) => same(uid, me))) return '已领取' // also when the rest has gone back
  return order.refund === 1 ? '已过期' : OPEN
}

const TRANSFER = ['领取', '已收款', '已过期自动退还', '已退还']
export const transferState = (order: Order | undefined): MoneyState => ({
  text: TRANSFER[order?.status ?? 0] ?? '领取',
  spent: !!order?.status,
})

/** How the money on a card stands. It follows what `getNowRedStatus` of the store has loaded. */
export function moneyState({ kind, fields }: Extract<Card, { kind: 'userred' | 'groupred' | 'usertransfer' }>) {
  const order = store.im.nowRedStatus.find(({ oid }) => oid === fields.id)
  const state = kind === 'usertransfer' ? transferState(order) : packetState(order, store.userInfo.id)
  return { ...state, unit: unitOf(order?.iden ?? '', fields.iden_cn) }
}
