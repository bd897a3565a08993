/** What staff and shareholders sell at the till of their store. */
import type { OrderSaveForm, orderConfirmInfo } from '@/api/order'
import type { counterOffer } from '@/api/shareholder'
import type { Member } from '~/accounts/members'
import { refuse, type Sent } from '~/core'
import { save } from '~/orders/checkout'
import { preview } from '~/orders/preview'

/** Buyers and those who sell ask under the same address what an order would cost; `is_operator` 1: for a customer. */
export function previewOrder(form: object, { me }: { me: Member }): typeof orderConfirmInfo & typeof counterOffer {
  const sent = form as Sent<OrderSaveForm & { is_operator: 1 }>
  if (sent.is_operator === '1') return refuse('暂未开放')
  const offer = preview(me, sent)
  return { ...offer, user: null, pay: [], integral: { ...offer.integral, user_integral: me.integral } }
}
export function saveOrder(form: object, { me }: { me: Member }): string {
  const sent = form as Sent<OrderSaveForm & { is_operator: 1 }>
  return sent.is_operator === '1' ? refuse('暂未开放') : save(me, sent)
}
