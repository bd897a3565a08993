/** What can be paid, and how each kind is asked for, looked up and shown afterwards. */
import { getChat } from '@/api/chat'
import { getOrder } from '@/api/order'
import { getPage } from '@/api/page'
import { getPay, type PayForm, payResult } from '@/api/pay'
import { KIND } from '@/domain/product'
import { empty, type Id } from '@/domain/record'
import { push, replace } from '@/engine'

export type Payable =
  | { types?: 'order'; order_id: Id; is_ycxt?: number }
  /** What staff have sold to a customer, or recharge for one; a phone or fuel bill; money asked for in a chat. */
  | { types: 'staffOrder' | 'staffRecharge' | 'life' | 'chattransaction'; order_id: Id }
  /** An extra item of a home service, by its number. */
  | { types: 'oid'; oid: string }
  /** `money_id`: the option that was chosen; `cate`: the fund, "money" when missing. */
  | { types: 'recharge'; money: Id; money_id?: Id; cate?: string }

export function submit(what: Payable, form: PayForm) {
  switch (what.types) {
    case 'recharge':
      return getPay.submitRechargeInfo({ ...form, money: what.money, money_id: what.money_id, cate: what.cate })
    case 'oid':
      return getPay.oidsubmitOrderPay({ ...form, oid: what.oid })
    case 'chattransaction':
      return getPay.oidsubmitOrderPay({ ...form, oid: String(what.order_id) })
    case 'life':
      return getPage.submitLifePayPayment({ ...form, id: what.order_id })
    default:
      return getPay.submitOrderPay({ ...form, id: what.order_id })
  }
}

/** The same with the scanned code of whoever pays. */
export function submitCode(what: Payable, form: PayForm & { code: string }) {
  if (what.types === 'recharge') throw new Error('a recharge takes no code')
  if (what.types === 'oid' || what.types === 'chattransaction') return submit(what, form)
  const { order_id: id } = what
  if (what.types === 'staffRecharge') return getPay.orderRechargePay({ id, pay_id: form.pay_id, code: form.code })
  return getPay.submitOrderPay({ ...form, id })
}

/** Whether the server has got the money; nothing when it can't be asked. Recharges and bills only their lists tell. */
export async function isPaid(what: Payable) {
  if (what.types === 'recharge' || what.types === 'life') return false
  const { code, result } = await (what.types === 'oid' || what.types === 'chattransaction'
    ? getChat.checkPayment.quietly({ oid: what.types === 'oid' ? what.oid : String(what.order_id) })
    : getOrder.checkPaymentStatus.quietly({ id: what.order_id }))
  return code === 200 ? result.is_pay === 1 : undefined
}

/** Opens the page that shows what has been paid. Only the answer to paying tells the kind of an order. */
export function showResult(what: Payable, answer = empty(payResult)) {
  switch (what.types) {
    case 'recharge':
      return replace('/pages/pay/record/record', { types: 1 })
    case 'staffRecharge':
      return replace('/pages/pay/record/record', { types: 1, is_operate: 1 })
    case 'oid':
      return answer.table === 'receiving_additions' && answer.order.did
        ? replace('/pages/sub/receiving/receiving_detail', { id: answer.order.did })
        : replace('/pages/order/orderlist/orderlist')
    case 'life':
      return push('/pages/sub/life/record')
    case 'chattransaction':
      return replace('/pages/pay/paystatus/paystatus', { id: what.order_id, types: what.types })
  }
  const id = what.order_id
  if (answer.types === KIND.coupon) return replace('/pages/user/coupon/coupon')
  if (answer.types === KIND.errand) return replace('/pages/order/errand_order/errand_order', { id })
  if (what.types === 'staffOrder') return replace('/pages/pay/paystatus/paystatus', { id })
  if ('is_ycxt' in what && what.is_ycxt === 1) return replace('/pages/sub/yc/yc_order', { types: 2 })
  if (answer.types === KIND.auction) return replace('/pages/order/auctionorder/auctionorder', { status: '已获拍' })
  if (answer.types === KIND.service) return replace('/pages/order/orderlist/orderlist', { id, types: KIND.service })
  return replace('/pages/order/orderlist/orderlist', { id })
}
