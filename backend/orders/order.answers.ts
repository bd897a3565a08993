import { getOrder } from '@/api/order'
import type { Member } from '~/accounts/members'
import { savePost } from '~/chat/moments'
import { type Answers, answers } from '~/core'
import { rateRider } from '~/errands/ratings'
import { channels, firstOf, offerFor, stateOf } from '~/money/payments'
import { paged } from '~/rows'
import { save } from './checkout'
import { ordersFor, ordersThrough } from './lists'
import { move, orderOf } from './orders'
import { mailOf, parcelOf } from './parcels'
import { wantRest } from './placing'
import { preview } from './preview'
import { recordOf } from './record'
import { askForReturn, sendBack, withdrawReturn } from './returns'
import { claimCoupons, claimPoints, rewardsOf } from './rewards'

const byNumber = (me: Member, oid: string) => orderOf(me, ordersFor(me, 'buyer', { oid })[0]?.id ?? 0, 'buyer')

const all: Partial<Answers<typeof getOrder>> = {
  getOrderList: (form, { me }) =>
    paged(form.is_mid ? ordersThrough(me, form.status) : ordersFor(me, 'buyer', form), form),
  getOrderDetail: ({ id }, { me }) => recordOf(orderOf(me, firstOf(id)), me),
  cancelOrder: ({ id }, { me }) => move(orderOf(me, id, 'buyer'), '已取消', me),
  receiptOrder: ({ id }, { me }) => move(orderOf(me, id, 'buyer'), '已完成', me),
  cancelPresalOrder: ({ oid }, { me }) => move(byNumber(me, oid), '已取消', me),
  payPresalFinal: ({ oid }, { me }) => void wantRest(byNumber(me, oid)),
  confirmOrderInfo: (form, { me }) => preview(me, form as never),
  saveOrderInfo: (form, { me }) => save(me, form),
  getOrderPayList: ({ pay_type }, { me }) => ({ pay: channels(me, pay_type) }),
  getOrderPayment: ({ id, pay_type }, { me }) => offerFor(me, id, pay_type),
  checkPaymentStatus: ({ id }, { me }) => stateOf(me, id),
  checkPaymentStatusNew: ({ id }, { me }) => ({ ...stateOf(me, id), ...rewardsOf(me, id) }) as never,
  getOrderPaySendScore: ({ id }, { me }) => claimPoints(me, id),
  getOrderPaySendXfCoupon: ({ id, xf_id }, { me }) => claimCoupons(me, id, xf_id),
  getOrderMail: ({ id }, { me }) => mailOf(me, id),
  getOrderKdMail: ({ id }, { me }) => parcelOf(me, id),
  // posts are saved under the same path; only reviews have stars
  submitOrderReview: ({ id, star, ...post }, { me }) =>
    star ? rateRider(me, id, Number(star), post.content) : savePost(me, post),
  submitOrderRefundAll: (form, { me }) => void askForReturn(me, form.id_str, form) as never,
  cancelOrderRefundAll: ({ id_str }, { me }) => withdrawReturn(me, id_str),
  submitOrderMailAll: (form, { me }) => sendBack(me, form.id_str, form),
}
export default answers(getOrder, all as Answers<typeof getOrder>)
