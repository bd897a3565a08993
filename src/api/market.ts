import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** A second-hand item. What only its own page or its seller needs is empty in lists. */
export const marketInfo = {
  id: 0,
  /** The seller. */
  uid: 0,
  im: '',
  ...profile,
  school_cn: '',
  created_time: 0,
  /** All that the seller says about it. */
  title: '',
  /** Pictures joined by "@". */
  piclink: '',
  price: '' as Yuan,
  cate: '',
  how_new: '',
  /** 1: by post, 2: handed over. */
  delivery_type: 0,
  /** How to reach the seller, who alone is told. */
  mail_name: '',
  mail_tel: '',
  mail_address: '',
  mail_latitude: '',
  mail_longitude: '',
  /** Sent back as it came. */
  types: '',
  /** 0: for sale, 1: ordered, 2: sold. */
  is_buy: 0,
  visit_number: 0,
  visit_user: [{ avatar: '' }],
  reply_number: 0,
  /** How many have collected it, and whether the user has; how many want it. */
  collect_type1: 0,
  is_collect_type1: 0,
  collect_type2: 0,
  /** What its seller has offered in all, still sells, and has sold. */
  fb_number: 0,
  gm_number: 0,
  mc_number: 0,
  /** For those two alone who deal. */
  order: maybe({ id: 0, status: '', is_pay: 0, types: 0, mail_oid: '' }),
}

/** A comment, or an answer to one; `r_…`: whom it answers. */
export const marketReply = {
  id: 0,
  uid: 0,
  ...profile,
  created_time: 0,
  content: '',
  is_like: 0,
  reply_number: 0,
  r_nickname: '',
  r_username: '',
}

interface Form {
  title: string
  piclink: string
  price: Id
  cate: string
  how_new: string
  delivery_type: Id
  mail_name: string
  mail_tel: string
  mail_address: string
  mail_latitude: Id
  mail_longitude: Id
}
/** Where the buyer wants it. */
interface Delivery {
  mail_name: string
  mail_tel: string
  mail_province: string
  mail_city: string
  mail_area: string
  mail_town: string
  mail_latitude: Id
  mail_longitude: Id
  mail_address: string
}
interface Search {
  cate?: string
  title?: string
  /** Of this seller. */
  id?: Id
  /** 2: what is sold. */
  is_buy?: 2
  /** 1: what the user has bought. */
  is_order?: 1
  /** 1: what the user has collected. */
  collect_type?: 1
}

/** What neighbours sell of their own. */
export const getMarket = {
  getMarketList: post<Partial<Paging> & Search>('/mobile/old_transactions/lists').gives([marketInfo]),
  getMarketInfo: post<{ id: Id }>('/mobile/old_transactions/info').gives(marketInfo),
  /** Others of the category `cate`, without `pid` itself. */
  getRecommendMarketProduct: post<Paging & { cate: string; pid: Id }>(
    '/mobile/old_transactions/old_transactions_sj',
  ).gives([marketInfo]),
  getMarketCollectList: post<Paging>('/mobile/old_transactions/collect_lists').gives([marketInfo]),

  // ---- selling
  issueMarketProduct: post<Form>('/mobile/old_transactions/add_order'),
  editMarketProduct: post<Form & { id: Id; types: string }>('/mobile/old_transactions/edit'),
  deleteMarketProduct: post<{ id: Id }>('/mobile/old_transactions/del_order'),
  /** `id`: the order. */
  submitMarketMail: post<{ id: Id; mail_oid: string; mail_courier: string }>('/mobile/old_transactions/order_ship'),

  // ---- what others do
  shareMarketProduct: post<{ id: Id }>('/mobile/old_transactions/djfx'),
  /** Turns it on or off: 1 collects an item, 3 likes a comment. */
  submitMarketCollect: post<{ id: Id; type: 1 | 3 }>('/mobile/old_transactions/collect'),
  /** `yid`: the comment that is answered. */
  submitMarketReply: post<{ id: Id; content: string; yid?: Id }>('/mobile/old_transactions/reply'),
  /** `pid`: the item; `yid`: only the answers to this comment. */
  getMarketComment: post<Partial<Paging> & { pid: Id; yid?: Id }>('/mobile/old_transactions/reply_lists').gives([
    marketReply,
  ]),
  /** Answers the order that pays for it. */
  buyMarketProduct: post<{ id: Id } & Partial<Delivery>>('/mobile/old_transactions/buy_order').gives(''),
  reportRiderForm: post<{ id: Id }>('/mobile/order/tsqs'),
}
