import { regions } from '@/domain/address'
import { pageModule, pageModuleItem, themeInfo } from '@/domain/decorated'
import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { productListItem } from '@/domain/product'
import { byKey, type Id, maybe } from '@/domain/record'
import { shopPlace } from '@/domain/supplier'
import { type PayForm, type PayType, payChannel, payResult } from './pay'
import { type Paging, post } from './request'
import { couponInfo } from './user'

const setting = { value: '' }
/** The settings of the announcement at the start. `announcement_types`: "图片" or "文字". */
export const announcement = {
  is_announcement: { value: 0 },
  announcement_types: setting,
  announcement_title: setting,
  announcement_content: setting,
  announcement_piclink: setting,
  announcement_url: setting,
}

/** Coupons that the start offers, and what they are worth together. `is_use` 0: marked as not used yet. */
export const homeCoupons = {
  data: [{ ...couponInfo, is_use: undefined as Id | undefined }],
  money: '' as Yuan,
}

/** A merchant as its own page shows it. */
export const supplierRecord = {
  id: 0,
  shop_title: '',
  shop_logo: '',
  /** Pictures joined by "@", and a video that stands before them. */
  shop_piclink: '',
  video: '',
  /** Who has ordered there lately. */
  order_ar: [{ ...profile, created_time: 0 }],
  /** Who answers for it in the messenger. */
  im: '',
  ...shopPlace,
  shop_business_hours: '',
  /** Tags joined by "@", which are also its notice. */
  shop_recommend: '',
  /** Stands above its products. */
  jg_img: '',
  shop_score: 0,
  receiving_number: 0,
  server_number: 0,
  collect_number: 0,
  product_number: 0,
  /** 0: not among the user's favourites. */
  is_collect: 0,
  /** 0 products in two columns, 1 one below the other. */
  shop_chain_style: 0,
  /** Blocks of the shop's own page; those of `types` "slide" hold its pictures. */
  page: [{ types: '', banner: [{ piclink: '', links: '' }] }],
  /** Takeaway: 0 closed, 1 pickup and delivery, 2 pickup only, 3 delivery only. */
  shop_chain_status: 0,
  shop_is_rider: 0,
  shop_minimum_money: '' as Yuan,
  rider_reward: '' as Yuan,
  month_sales: 0,
  coupon: [couponInfo],
}

/** Somebody who has opened what the user shared; times in Unix seconds, `avg` is how long they stayed. */
export const visitorRecord = {
  uid: 0,
  ...profile,
  tel: '',
  avg: 0,
  browse_zj_time: 0,
  browse_sc_time: 0,
  browse_count: 0,
  is_share: 0,
  wxewm: 0,
  operator_id: 0,
}

/** An offline activity. Rows of lists end at `money`, the fee for one person. */
export const activityInfo = {
  id: 0,
  title: '',
  introduction: '',
  /** Pictures joined by "@". */
  piclink: '',
  ...regions,
  add: '',
  money: '' as Yuan,
  initiator: '',
  day: 0,
  people: 0,
  /** When it takes place: Unix seconds joined by "@". */
  select_date: '',
  /** Markup. */
  content: '',
}
interface SignUp {
  id: Id
  select_date: Id
  /** JSON text of a list of {name, card, tel}. */
  friends: string
}

/** A lucky wheel: after a payment or review ("支付后", with the order), or the one of the user centre ("指定抽奖"). */
interface Wheel {
  con?: '支付后' | '指定抽奖'
  oid?: Id
  id?: Id
}
const askWheel = post<Wheel>('/mobile/plugin_big/ask').gives(maybe({ hd_id: 0, hd_readme: '' }))
const playWheel = post<Wheel>('/mobile/plugin_big/play').gives({
  /** 0: no prize. */
  lv: 0,
  win_say: '',
  money: '',
  balance_type: '',
})

export type LifePayKind = '话费' | '流量' | '油卡'
/** What can be bought of a kind: `money` pays for `inprice` or `p`. */
export const lifePayValues = {
  ar: [{ id: 0, card_id: '', money: '' as Yuan, inprice: '', p: '', v: '' }],
  help: '',
}
/** A phone or fuel bill. `money` was paid for `game_money`; `reason`: why it failed. */
export const lifePayRecord = {
  id: 0,
  oid: '',
  types: '',
  money: '' as Yuan,
  game_money: '',
  created_time: 0,
  is_pay: 0,
  pay: '',
  pay_time: 0,
  reason: '',
}

export const getPage = {
  // ---- decorated pages and what opens over them

  /** `iden`: "home3" for the home page, a theme page's own key, and so on. */
  getPageModuleInfo: post<{ iden: string }>('/mobile/theme/edit').gives(themeInfo),
  /** An older form of the record, of the live and course pages. */
  getPageOldModuleInfo: post<{ iden: string }>('/mobile/page/index').gives({
    head: '',
    logo: '',
    header: [pageModuleItem],
    info: {
      slide: { banner: [pageModuleItem], is_show: 0 },
      background: { banner: [pageModuleItem] },
      navigation: { banner: [pageModuleItem] },
    },
    module: [pageModule],
    copyright: '',
    copyright_link: '',
  }),
  getPageAnnouncement: post('/mobile/page/announcement').gives(announcement),
  getCouponHome: post('/mobile/coupon/home_coupon').gives(homeCoupons),
  getCouponHomeReceive: post('/mobile/coupon/receive_home_coupon').gives(homeCoupons),
  getIsOrderPay: post('/mobile/theme/is_order_pay').gives({ order_num: 0 }),
  /** The user's own adviser; `im` is the messaging account. */
  getStaffKf: post('/mobile/theme/staff_kf').gives({ im: '', tel: '', name: '', avatar: '' }),
  getPageVip: post<Partial<Paging>>('/mobile/page/vip').gives({
    info: { product: { pro: [productListItem] } },
    vip_page_background: '',
    vip_page_background_color: '',
    ...profile,
  }),
  getIsPlaceOrder: post('/mobile/theme/is_place_order'),
  getLayoutIndex: post('/mobile/layout/index'),
  getPageCateIndex: post('/mobile/page/cate_index'),
  getThemeProduct: post('/mobile/theme/product'),

  // ---- merchants

  /** `id`: the merchant's, or its owner's `uid`; without one the nearest that delivers. */
  getSupplierDetails: post<{ id?: Id; mid?: Id; shop_is_rider?: 1; latitude?: Id; longitude?: Id }>(
    '/mobile/supplier/details',
  ).gives(supplierRecord),
  /** Puts it among the favourites or takes it out; "收藏成功": it is one now. */
  getSupplierCollect: post<{ id: Id }>('/mobile/collect/shop_collect').gives(''),

  // ---- who reads what was shared

  /** Begins to measure how long the user stays, for the one who shared it; 0: nobody asks. */
  getBrowseRecordsIndex: post<{ pid: Id; tshare: string; types: '资讯' | '产品' | '商家店铺' }>(
    '/mobile/browse_records/index',
  ).gives(0),
  /** 1: the visit still counts; say so again in five seconds. */
  getBrowseRecordsViewTime: post<{ id: Id }>('/mobile/browse_records/view_time').gives(0),
  getBrowseRecordsLists: post<Paging>('/mobile/browse_records/lists').gives([visitorRecord]),

  // ---- signing in every day

  /** 1: done for today. */
  getSignInIsSign: post('/mobile/sign_in/is_sign').gives(0),
  getSignInSignOK: post('/mobile/sign_in/sign_ok'),
  /** `jf`: what a day brings; `type`: the balance it goes to. */
  getSignInSevenDay: post('/mobile/sign_in/seven_day').gives({
    res: [{ is_sign: 0, jf: '' }],
    type: { label: '', money: '' as Yuan, value: '' },
  }),
  getSignInIsRemark: post('/mobile/sign_in/is_remark').gives({ is_remark: 0, is_sign_remind: 0 }),
  getSignInChangeSignRemark: post<{ remark: 0 | 1 }>('/mobile/sign_in/change_sign_remark'),
  /** Tasks that bring `value` of what `help_cn` names. */
  getNewDutyReward: post('/mobile/new_duty/reward').gives([
    { iden: '', title: '', value: '', help_cn: '', is_done: false },
  ]),
  getNewDutyGoodsList: post('/mobile/new_duty/goods_list').gives([productListItem]),

  // ---- lucky wheel

  checkTurntableInfo: askWheel,
  getPluginBigAsk: askWheel,
  playTurntableInfo: playWheel,
  getPluginBigPlay: playWheel,

  // ---- offline activities

  getActivityList: post<Paging & { province: string; city: string; longitude: Id; latitude: Id }>(
    '/mobile/friends_activities/lists',
  ).gives([activityInfo]),
  getActivityDetail: post<Partial<Paging> & { id: Id }>('/mobile/friends_activities/info').gives(activityInfo),
  /** One row for everybody who has signed up. */
  getActivityReport: post<{ id: Id }>('/mobile/friends_activities/info_order').gives([{ id: 0 }]),
  getActivityOrder: post<SignUp>('/mobile/friends_activities/confirm').gives({
    pro: { piclink: '', title: '', add: '' },
    select_date: 0,
    sum_money: '' as Yuan,
  }),
  /** The order to pay, or a page to open instead. */
  submitActivityOrder: post<SignUp>('/mobile/friends_activities/save').gives(''),

  // ---- phone and fuel bills

  /** `tel` is needed for data. */
  getLifePayList: post<{ types: LifePayKind; tel?: string }>('/mobile/juhe_recharge/init').gives(lifePayValues),
  /** The bill to pay. */
  submitLifePay: post<{ types: LifePayKind; tel: string; money: Id; game_money: Id; card_id?: Id }>(
    '/mobile/juhe_recharge/saveadd',
  ).gives(''),
  getLifePayPayment: post<{ id: Id; pay_type: PayType }>('/mobile/juhe_recharge/lists').gives({
    pay: [payChannel],
    money: '' as Yuan,
  }),
  submitLifePayPayment: post<PayForm & { id: Id }>('/mobile/juhe_recharge/pay').gives(payResult),
  getLifePayRecord: post<Paging>('/mobile/juhe_recharge/logs').gives([lifePayRecord]),
  checkLifePaySuccess: post('/mobile/juhe_recharge/pay_success'),

  // ---- places in the reward queue

  getPlatoonList: post<Paging>('/mobile/platoon/lists').gives({
    platoon: 0,
    number: 0,
    platoon_ar: [{ id: 0, created_time: 0, income: '' as Yuan }],
  }),
  /** The members below a place, by level. */
  getPlatoonDetail: post<Partial<Paging> & { id: Id }>('/mobile/platoon/edit').gives(
    byKey([{ ...profile, created_time: 0 }]),
  ),
}
