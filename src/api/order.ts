import { regions } from '@/domain/address'
import { cartGroup, cartItem } from '@/domain/cart'
import type { Yuan } from '@/domain/money'
import { orderInfo } from '@/domain/order'
import { returnInfo } from '@/domain/order-return'
import { type Id, maybe, shaped } from '@/domain/record'
import { type PayType, payChannel, paymentState, promisedCoupon } from './pay'
import { receivingMasterRecord, slot } from './receiving'
import { type Paging, post } from './request'
import { couponInfo, userAddress } from './user'

const place = {
  title: '',
  tel: '',
  ...regions,
  add: '',
  latitude: '',
  longitude: '',
  business_hours: '',
}

/** What an order would cost and how it could be delivered. */
export const orderConfirmInfo = {
  id: '' as Id,
  types: 0,
  /** `is_have_stock` false: sold out. */
  cart: [{ ...cartGroup, data: [{ ...cartItem, is_have_stock: undefined as unknown }] }],
  sum_number: 0,

  // ---- money

  /** What the total starts from: the goods, of a presale the deposit. */
  sum_price: '' as Yuan,
  sum_original_price: '' as Yuan,
  sum_mail: '' as Yuan,
  /** Already taken off. */
  offer: '' as Yuan,
  /** The price in points. */
  score_rob: '' as Yuan,
  /** Coupons; `is_cat` 1: this order can use it, else `limit_lv_cn` says why not. */
  red: [{ id: 0, is_cat: 0, money: '' as Yuan, xfm: '' as Yuan, desc: '', end_time: 0, limit_lv_cn: '' }],
  /** So many points are worth so much. */
  integral: { integral_dk_per: '' as Yuan, integral_dk_money: '' as Yuan },
  /** The balance, and what it is called. */
  money_dk: { user_money: '' as Yuan, money_cn: '' },

  // ---- delivery

  address: maybe(userAddress),
  is_virtual: 0,
  delivery_date: 0,
  /** True: the merchant doesn't deliver there. */
  is_limit_distance: undefined as unknown,
  /** Above 0: a rider brings it from that store. */
  rider_extract_id: 0,
  extract_ar: maybe({ title: '' }),
  /** 1: it can be collected at one of these points, the nearest first; `distance` in metres. */
  is_lifting: 0,
  lifting: [{ ...place, id: 0, piclink: '', distance: 0 }],
  /** 1: beside them it is delivered only at a chosen time. */
  is_send_liftings: 0,
  /** Takeaway: 1 collected at the shop, 2 brought. `order_num`: orders that come first. */
  is_chain: 0,
  chain_shop: maybe({ ...place, order_num: 0 }),

  // ---- home services and bookings

  /** Who can come, and from where; `distance` in metres. */
  shop_lists: [
    {
      id: 0,
      shop_logo: '',
      shop_title: '',
      score: 0,
      receiving_number: 0,
      server_number: 0,
      shop_address: '',
      distance: 0,
      /** `no_time`: what of the next two days is taken; `my_time` is that of `workerInfo`. */
      receiving_lists: [{ ...receivingMasterRecord, my_time: [[slot]], no_time: [[slot]] }],
    },
  ],
  /** The one that was asked for. */
  sid: 0,
  /** Above 0: insurance is offered. */
  bx_fee: '' as Yuan,

  /** 1: from the cloud warehouse. */
  is_ycxt: 0,
}

/** What the buyer has chosen. Flags are 1 or 0. */
export interface OrderSaveForm {
  /** Cart lines joined by "@". */
  id_str: string
  red_id: Id
  is_lifting: 0 | 1
  lifting_id?: Id
  address_id?: Id
  /** Points or balance, never both. */
  is_integral: 0 | 1
  is_money: 0 | 1
  is_travelPrice: 0
  remarks: string
  receiving_remark: string
  is_chain: number
  receiving_time?: number
  latitude?: Id
  longitude?: Id
  /** Group purchase: join `gb_num` times (1) or until it works out (2). */
  gb_types?: 1 | 2
  gb_num?: number
  /** Team purchase: 1 as its leader. */
  solitaire_is_regimental?: Id
  is_bx?: 1
  bx_name?: string
  bx_card?: string
  /** The merchant or institution, and who is to come. */
  sid?: Id
  receiving_uid?: Id
}

/** What can be paid, how, and within how many seconds. */
export const paymentOffer = {
  /** Below 0, or missing: nothing can be paid; `info` says why. */
  is_pay: undefined as Id | undefined,
  info: '',
  money: '' as Yuan,
  time: 0,
  pay: [payChannel],
}
/** A payment's state with all that it has earned. */
export const paySuccessInfo = {
  oid: '',
  is_pay: 0,
  money: '' as Yuan,
  /** 1: this much came from a fund. */
  is_money: 0,
  money_dk_money: '' as Yuan,
  money_cn: '',
  /** Shown in place of the result. */
  info: '',
  /** Points, and whether they were claimed. */
  send_score: '' as Yuan,
  send_score_cn: '',
  is_send_score: 0,
  /** A turn of the lucky wheel with its highest prize, and whether it was taken. */
  dzp: { id: 0, score: '' as Yuan, balance_type_cn: '' },
  is_dzp: 0,
  /** `is_lq` 1: claimed. */
  packet_xf: [{ ...promisedCoupon, id: 0, is_lq: 0 }],
  /** Who lets buyers into the shop's group. */
  kf_name: '',
  kf_avatar: '',
  kf_wx_num: '',
  kf_wx_ewm: '',
}

/** Where a parcel is, in the words of the tracking service. */
export const mailInfo = {
  Success: false,
  State: 0,
  LogisticCode: '',
  /** `Action`: what happened, in more detail than `State`. */
  Traces: [{ AcceptTime: '', AcceptStation: '', Action: '' }],
  DeliveryMan: '',
  DeliveryManTel: '',
  StationTel: '',
}
export const parcel = {
  mail: mailInfo,
  mail_courier: '',
  mail_province: '',
  mail_city: '',
  mail_area: '',
  mail_town: '',
  mail_address: '',
}
/** A parcel of the supply chain. */
export const jhMailInfo = {
  title: '',
  mail: { info: { name: '', no: '' }, list: [{ source: '', time: 0, message: '' }] },
}

export const reviewInfo = {
  oid: '',
  title: '',
  piclink: '',
  created_time: 0,
  is_review: 0,
  review: maybe({ id: 0, star: 0, content: '' }),
}
/** What a review has earned: coupons, or a turn of the lucky wheel. */
export const reviewReward = (result: unknown) => ({
  coupons: shaped(result, [{ ...couponInfo, is_use: 0 }]),
  ...shaped(result, { is_turn: 0 }),
})

/** A bid. `status`: 0 still open, 1 the product wasn't sold, 2 somebody else got it. */
export const auctionOrder = {
  id: 0,
  oid: '',
  pid: 0,
  sid_cn: '',
  status: 0,
  title: '',
  piclink: '',
  starting_price: '' as Yuan,
  rear_price: '' as Yuan,
}

/** Whom an invoice is made out to. */
interface InvoiceForm {
  types: string
  header: string
  tax: string
  content: string
  money: Id
  bank: string
  account: string
  address: string
  tel?: string
  remark: string
  email: string
}
/** `status` 1: issued; `number`: how many orders it is for. */
export const invoiceRecord = {
  status: 0,
  created_time: 0,
  money: '' as Yuan,
  number: 0,
  types: '',
  header: '',
  tax: '',
  bank: '',
  account: '',
  address: '',
  tel: '',
  remark: '',
  email: '',
  filelink: '',
  piclink: '',
}

/** `pic`: pictures joined by "@"; `types`: send it back (1) or only the money (2). */
interface ReturnForm {
  return_reason: string
  reasonsTypeCode?: string
  return_instructions: string
  pic: string
  types: 1 | 2 | ''
}
interface ReturnParcel {
  return_mail: string
  return_oid: string
}

/** `id_str` holds ids joined by "@": cart lines, product rows of an order, or orders. */
export const getOrder = {
  /** `status`: what a tab is called. `is_mid`: from the user's own micro-shop. */
  getOrderList: post<
    Partial<Paging> & { status?: string; oid?: string; types?: Id; is_mid?: 1; is_pay?: 1; is_friend?: 0 }
  >('/mobile/order/lists').gives([orderInfo]),
  getOrderDetail: post<{ id: Id }>('/mobile/order/detail').gives(orderInfo),
  getAuctionOrderList: post<Paging & { status: 0 | 1 | 2; oid?: string }>('/mobile/auction/order_lists').gives([
    auctionOrder,
  ]),

  // ---- what the buyer does with an order

  cancelOrder: post<{ id: Id }>('/mobile/order/close_order'),
  receiptOrder: post<{ id: Id }>('/mobile/order/confirm'),
  /** Presales are named by their number. */
  cancelPresalOrder: post<{ oid: string }>('/mobile/order_return/sale_refund'),
  /** Makes the rest due. */
  payPresalFinal: post<{ oid: string }>('/mobile/activity/second_pay'),

  // ---- placing one

  /** `is_chain`: takeaway, collected (1) or brought (2); `is_bx`: with insurance. */
  confirmOrderInfo: post<{
    id_str: string
    address_id?: Id
    latitude?: Id
    longitude?: Id
    sid?: Id
    is_chain?: Id
    is_bx?: 1
    solitaire_is_regimental?: Id
  }>('/mobile/order/confirm_order').gives(orderConfirmInfo),
  /** The order to pay, or a page to open instead. */
  saveOrderInfo: post<OrderSaveForm>('/mobile/order/save').gives(''),

  // ---- paying

  getOrderPayList: post<{ id?: Id; pay_type: PayType }>('/mobile/order_pay/new_lists').gives({ pay: [payChannel] }),
  getOrderPayment: post<{ id: Id; pay_type: PayType }>('/mobile/order_pay/lists').gives(paymentOffer),
  oidgetOrderPayment: post<{ id: Id; oid: string; pay_type: PayType }>('/mobile/pay_lists/lists').gives(paymentOffer),
  checkPaymentStatus: post<{ id: Id }>('/mobile/order_pay/success').gives(paymentState),
  checkPaymentStatusNew: post<{ id: Id }>('/mobile/order_pay/success_new').gives(paySuccessInfo),
  getOrderPaySendScore: post<{ id: Id }>('/mobile/order_pay/send_score'),
  /** `xf_id`: one coupon; 0 for all. */
  getOrderPaySendXfCoupon: post<{ id: Id; xf_id: Id }>('/mobile/order_pay/send_xf_coupon'),

  // ---- parcels

  /** `.gives(parcel)`; of the supply chain all parcels: `.gives([jhMailInfo])`. */
  getOrderMail: post<{ id: Id }>('/mobile/order/mail'),
  /** `id`: one parcel of several. */
  getOrderKdMail: post<{ id: Id }>('/mobile/order/kd_mail').gives(parcel),
  getOrderMailReturn: post<{ id: Id }>('/mobile/order/mail_return').gives({
    mail: mailInfo,
    mail_courier: '',
    return_address: '',
  }),

  // ---- returns: of the supply chain row by row, of all others together

  getOrderReturn: post<{ id: Id }>('/mobile/order_return/application').gives(returnInfo),
  getOrderReturnAll: post<{ id_str: string }>('/mobile/order_return_all/application').gives(returnInfo),
  submitOrderRefund: post<ReturnForm & { id: Id }>('/mobile/order_return/save').gives(''),
  submitOrderRefundAll: post<ReturnForm & { id_str: string }>('/mobile/order_return_all/save').gives(''),
  cancelOrderRefund: post<{ id: Id }>('/mobile/order_return/cancel_return'),
  cancelOrderRefundAll: post<{ id_str: string }>('/mobile/order_return_all/cancel_return'),
  submitOrderChainMail: post<ReturnParcel & { id: Id }>('/mobile/order_return/chain_mail'),
  /** `company`: the courier's code; `tmp_name`: pictures joined by "@". */
  submitOrderMailAll: post<ReturnParcel & { id_str: string; company: string; tmp_name: string }>(
    '/mobile/order_return_all/mail',
  ),
  /** `id` names the return. */
  getOrderReturnHistory: post<{ id: Id }>('/mobile/order_return/return_history').gives([
    { created_time: 0, instruct: '' },
  ]),

  // ---- reviews, of one product row or an errand

  getOrderReview: post<{ id: Id }>('/mobile/product_review/index').gives(reviewInfo),
  /** `reviewReward` reads what it gives. */
  submitOrderReview: post<{ id: Id; star: number; content: string; pic?: string }>('/mobile/product_review/saveadd'),

  // ---- invoices

  getInvoiceOrder: post<Paging>('/mobile/order/invoice_order').gives([
    {
      ...{ id: 0, types: 0, run_types: 0, sid: 0, sid_cn: '', sid_logo: '' },
      ...{ created_time: 0, money: '' as Yuan, product: [{ title: '', number: 0 }] },
    },
  ]),
  getInvoiceDetail: post<{ id_str: string }>('/mobile/order/invoice_edit').gives({ money: '' as Yuan }),
  addInvoice: post<InvoiceForm & { id_str: string }>('/mobile/order/invoice_add'),
  getInvoiceRecord: post<Paging>('/mobile/order/invoice_list').gives([invoiceRecord]),
}
