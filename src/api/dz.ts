import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { shopInfo } from '@/domain/product'
import { type Id, maybe } from '@/domain/record'
import { type Shelf, shelfRow } from '@/domain/shelf'
import type { Supply } from '@/domain/supply'
import { getProduct } from './product'
import { getQw } from './qw'
import { type Paging, post } from './request'
import { couponStock } from './shareholder'
import { getStore } from './store'
import { trendsCommentInfo } from './trends'

/** What somebody has earned by promoting, and whom they have brought. */
export const promotionSummary = {
  name: '',
  /** When all this was counted. */
  now: 0,
  /** Earned in all; of that still open and settled; and what of it is there to be withdrawn. */
  sum_amount: '' as Yuan,
  djs: '' as Yuan,
  yjs: '' as Yuan,
  wages: '' as Yuan,
  /** New members: today, yesterday and in all. */
  today: 0,
  yestoday: 0,
  all: 0,
}

/** Two users, one of whom is the asking one, and how they follow each other. The rest is about the other. */
export const fansInfo = {
  uid: 0,
  tid: 0,
  ...profile,
  sex: 0,
  status: '' as '' | '回关' | '已关注' | '互关',
}

/** What a small cloud shop has brought its owner. */
export const ownerInfo = {
  rating: { title: '' },
  /** In all; of that still open, of that settled; what can be withdrawn, and what has come today. */
  sum: '' as Yuan,
  weight: '' as Yuan,
  sum_amount: '' as Yuan,
  amount: '' as Yuan,
  amount_day: '' as Yuan,
  help: '',
}
const days = [{ times: 0, val: 0 }]
/** What its customers have bought, how many there are, and how often they have ordered; the lists are the last days. */
export const ownerStatistics = {
  /** When all this was counted. */
  times: 0,
  today: '' as Yuan,
  yesterday: '' as Yuan,
  sum: '' as Yuan,
  user_today: 0,
  user_yesterday: 0,
  user_sum: 0,
  order_today: 0,
  order_yesterday: 0,
  order_sum: 0,
  sales: days,
  user: days,
  order: days,
}
/** `created_time`: when they last came. */
export const ownerCustomer = { ...profile, created_time: 0, buy: '' as Yuan }

/** A coupon for a friend. The person is whoever has taken it. */
export const ownerCoupon = {
  id: 0,
  title: '',
  money: '' as Yuan,
  /** The least that must be spent. */
  cdn_xfm: '' as Yuan,
  /** Seconds left to take it. */
  gift_time_cn: 0,
  ...profile,
  draw_time: 0,
  /** What has become of it there. */
  coupon: maybe({ is_use: 0, end_time: 0 }),
}
/** The same as its friend sees it. The person is whoever gives it. */
export const giftCoupon = {
  uid: 0,
  ...profile,
  money: '' as Yuan,
  cdn_xfm: '' as Yuan,
  /** On what alone it can be spent. */
  cdn_pid: 0,
  cdn_cid_cn: '',
  /** 0 not sent, 1 on its way until `gift_time`, 2 taken by `ly_uid`. */
  status: 0,
  gift_time: 0,
  ly_uid: 0,
  /** The user has taken one before. */
  is_lq: false,
}

/** Neighbours who buy something together, as a list has them. `order`: who has joined last. */
export const teamRow = {
  /** The product. */
  id: 0,
  title: '',
  piclink: '',
  img_json: [{ piclink: '' }],
  solitaire_price: '' as Yuan,
  /** When somebody has opened it; 0: nobody yet. */
  solitaire_times: 0,
  order: [{ avatar: '' }],
  buy: 0,
  views: 0,
}
/** Who has joined, and when. */
export const teamMember = { avatar: '', pay_time: 0 }
const faces = [{ avatar: '' }]
/** The product that a team buys, and how far they are. */
export const teamInfo = {
  ...shopInfo,
  /** What is agreed, as markup. */
  solitaire_content: '',
  solitaire_times: 0,
  /** So many can lead. */
  solitaire_regimental: 0,
  /** The team under way, and how many lead it already. */
  solitaire: maybe({ id: 0, regimental: 0, end_time: 0 }),
  /** Who leads it. */
  regimental: [teamMember],
  buy: 0,
  today_buy: 0,
  today_buy_user: faces,
  seven_buy: 0,
  seven_buy_user: faces,
  is_end: 0,
}

/** Somebody who works for a merchant, and can be called. */
export const colleague = { id: 0, name: '', tel: '' }
const ownerCode = { head: '', qw_tg_piclink: '', qr_code: '' }

export const getDz = {
  // ---- a merchant's products, and the micro-shop that everybody may have; ids are joined by "@"

  /** The merchant's own products in one state. */
  microshop_my_lists: post<
    Paging & {
      status: Shelf
      order_by?: 'created_time_asc' | 'created_time_desc'
      title?: string
      cate_id?: Id
    }
  >('/mobile/microshop/my_lists').gives([shelfRow]),
  /**
   * Changes one thing of the merchant's own products: `show` 1 puts them on the shelf, 0 takes them off. With an
   * `agent_price` it sets for how much the micro-shop sells products, to buyers and to those who sell them on.
   */
  microshop_saveedit: post<{ id_str: string; show?: 0 | 1; price?: string; stock?: string; agent_price?: string }>(
    '/mobile/microshop/saveedit',
  ),
  /** Takes products into the micro-shop. */
  microshop_saveadd_all: post<{ id_str: string }>('/mobile/microshop/saveadd_all'),

  // ---- what insuring a visit costs

  bx_fee: post<{ bx_fee: string }>('/mobile/supplier/bx_fee'),

  // ---- the people of a merchant; `username` is their phone number

  supplier_manager: post<Paging & { title?: string }>('/mobile/supplier_manager/lists').gives([colleague]),
  supplier_manager_saveadd: post<{ username: string; name: string }>('/mobile/supplier_manager/saveadd'),
  supplier_manager_saveedit: post<{ id: Id; username: string; name: string }>('/mobile/supplier_manager/saveedit'),
  /** `id_str`: one of them. */
  supplier_manager_del: post<{ id_str: string }>('/mobile/supplier_manager/del'),

  // ---- who follows whom

  /** `status`: whom the user follows, by whom they are followed, or both. */
  gz_lists: post<Paging & { title?: string; status: '' | '关注' | '粉丝' | '互关' }>('/mobile/trends/gz_lists').gives([
    fansInfo,
  ]),

  // ---- promoting: as a member, and as staff

  ucenter_member: post('/mobile/ucenter/member').gives(promotionSummary),
  receiving_member: post('/mobile/receiving/member').gives(promotionSummary),

  // ---- coupons to give away; `username`: an account or a phone number

  packet: post('/mobile/packet/lists').gives([couponStock]),
  addsave: post<{ pid: Id; username: string }>('/mobile/packet/addsave'),
  coupon_send: post<{ id: Id; username: string }>('/mobile/coupon/send'),

  // ---- neighbours who buy together

  /** `is_hook`: what the platform recommends; `cid`: one category. */
  solitaireLists: post<Paging & { is_hook?: 1; cid?: Id; title?: string }>('/mobile/solitaire/lists').gives([teamRow]),
  /** `id`: the product. */
  solitaireInfo: post<{ id: Id }>('/mobile/solitaire/info').gives(teamInfo),
  /** Who follows the team `id`, the last one first. */
  solitaireHistory: post<Paging & { id: Id }>('/mobile/solitaire/history').gives([teamMember]),

  // ---- what people want of the platform, and what it tells them

  submitRecruitApply: post<{ add: string; types: string; name: string; tel: string }>('/mobile/apply/delivery'),
  submitCooperationApply: post<Supply>('/mobile/apply/teamwork'),
  getDzUcenterAbout: post('/mobile/ucenter/about').gives({ content: '', record_number: '', record_number_sub: '' }),
  /** What to think of after a treatment, in the month of the second before `tiems`. `times`: midnight of the day. */
  user_tip: post<{ tiems: number }>('/mobile/ucenter/user_tip').gives([{ id: 0, times: 0, content: '' }]),

  // ---- what people say about material for passing on

  getMaterialCommentList: post<Paging & { id: Id }>('/mobile/source_material/comment_lists').gives([trendsCommentInfo]),
  /** `pid`: the comment that is answered. */
  submitMaterialComment: post<{ id: Id; content: string; pid?: Id }>('/mobile/source_material/comment'),

  // ---- small cloud shops and their owners

  getOwnerInfo: post('/mobile/shopkeeper/index').gives(ownerInfo),
  getOwnerStatistics: post('/mobile/shopkeeper/statistics').gives(ownerStatistics),
  getOwnerCustomer: post<Paging>('/mobile/shopkeeper/lists').gives([ownerCustomer]),
  /** How many coupons there are in each state, by its name. */
  getOwnerCouponIndex: post('/mobile/packet_shop/number').gives({ 未赠送: 0, 待领取: 0, 已赠送: 0 }),
  getOwnerCouponList: post<Paging & { status: 0 | 1 | 2 }>('/mobile/packet_shop/lists').gives([ownerCoupon]),
  /** Whoever has its link can take it from now on. */
  sendOwnerCoupon: post<{ id: Id }>('/mobile/packet_shop/gift'),
  getOwnerCouponInfo: post<{ id: Id }>('/mobile/packet_shop/gift_info').gives(giftCoupon),
  /** Takes it: true, or why that isn't possible. */
  drawOwnerCoupon: post<{ id: Id }>('/mobile/packet_shop/draw'),
  /** An owner's code as a picture, and what it stands on. */
  getQwEwm2: post<{ id: Id }>('/mobile/qr/qw2').gives(ownerCode),
  getQwEwm: post<{ id: Id }>('/mobile/qr/qw').gives(ownerCode),
  /** The code of an institution. */
  supplier_qr: post<{ id: Id; mid?: Id }>('/mobile/qr/supplier').gives({ wy_ewm: '' }),

  /** Takes a product out of the cart, whatever was chosen of it. */
  deleteCardProduct: post<{ id: Id }>('/mobile/cart/del_pro'),

  // ---- the same as in other groups

  getPrintInfo: getQw.getPrintInfo,
  submitPrintPosition: getQw.submitPrintPosition,
  microshop_lists: getStore.getStoreList,
  getProductSkuInfo: getProduct.getProductInfo,
}
