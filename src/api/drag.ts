import { profile } from '@/domain/person'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** A customer looks at a product that somebody has shared. */
interface ProductVisit {
  pid: Id
  /** The merchant; 0 is the platform's own shop. */
  sid: Id
  tshare: string
  is_im: 0
  is_ask: 0
  is_msg: 0
  is_store: 0
}
/** The same for an article. */
interface NewsVisit {
  nid: Id
  tshare: string
}

/** A product (`pid`) or an article (`nid`) that the user has shared, and who has looked at it. */
export const sharedThing = { pid: 0, nid: 0, piclink: '', title: '', view_ar: [''], view_num: 0 }
/** The same on its own page. */
const sharedHead = { piclink: '', title: '', created_time: 0, hit: 0 }
/** Somebody who has looked at one thing, for how many seconds and how often. */
const visitor = { uid: 0, ...profile, view_time_num: 0, hit_num: 0 }

/** A place in a ranking: of somebody, with the title of what they have looked at last, or of a product. */
export const ranked = {
  uid: 0,
  avatar: '',
  nickname: '',
  last_time: 0,
  hit: 0,
  pro_title: '',
  id: 0,
  piclink: '',
  title: '',
  hit_all: 0,
  /** In seconds, of both. */
  view_time: 0,
}

/** What was agreed with a customer, and when. */
const followUp = { follow_time: 0, content: '' }
/** Somebody who has looked at what the user shares. `id` names the record that the user keeps of them. */
export const trackedCustomer = {
  id: 0,
  uid: 0,
  ...profile,
  /** Empty unless they have ordered from the user's shop. */
  tel: '',
  /** One of `LEVELS`; 0 as long as none was chosen. */
  custom_type: 0,
  view_last_time: 0,
  hit_all: 0,
  view_time_all: 0,
  /** The newest first: `content` among all customers, `log` among those with whom something was agreed. */
  content: [followUp],
  log: [followUp],
}

const seenThing = { piclink: '', title: '', hit_num: 0, view_time: 0 }
const person = { ...profile, last_time: 0 }
export const customerDetail = {
  follow_id: 0,
  custom_ar: { ...person, tel: '', follow_id: 0, custom_type: 0 },
  /** What they have looked at: the products or the articles, as asked for. */
  product_ar: [seenThing],
  news_ar: [seenThing],
  /** Who has passed it on to them. */
  tid_ar: [person],
}

/** Tells those who share what their customers look at. The reader is told of no failure. */
export const getDrag = {
  /** Begins a visit; 0: it is not followed. */
  submitProductDragAdd: post<ProductVisit>('/mobile/drag/come', 'raw').gives(0),
  /** The visit goes on. */
  submitProductDragKeep: post<ProductVisit>('/mobile/drag/come_over', 'raw'),
  submitNewsDragAdd: post<NewsVisit>('/mobile/drag/come_news', 'raw').gives(0),
  submitNewsDragKeep: post<NewsVisit>('/mobile/drag/come_over_news', 'raw'),

  // ---- what the user has shared

  getUserProductShare: post<Paging>('/mobile/drag/mini_share').gives([sharedThing]),
  getUserNewsShare: post<Paging>('/mobile/drag/mini_share_news').gives([sharedThing]),
  getDragListProductInfo: post<{ id: Id }>('/mobile/drag/promote_business_head_mini').gives(sharedHead),
  getDragListNewsInfo: post<{ id: Id }>('/mobile/drag/promote_business_head_mini_news').gives(sharedHead),
  getDragListProductPage: post<Paging & { id: Id }>('/mobile/drag/promote_business_mini').gives([visitor]),
  getDragListNewsPage: post<Paging & { id: Id }>('/mobile/drag/promote_business_mini_news').gives([visitor]),

  // ---- who looks at it, by their `uid`

  /** Whoever was there in the last three days, by `last_time`, `view_time` or `hit`; with `product` what they looked at. */
  getDragCustomerRank: post<Paging & { sn: string }>('/mobile/drag/custom_list').gives([ranked]),
  getDragCustomerProductInfo: post<{ id: Id }>('/mobile/drag/custom_info').gives(customerDetail),
  getDragCustomerNewsInfo: post<{ id: Id }>('/mobile/drag/news_custom_info').gives(customerDetail),
  getDragCustomerList: post<Paging & { custom_type: Id }>('/mobile/drag_follow/my_custom').gives([trackedCustomer]),
  getDragFollowRecord: post<Paging>('/mobile/drag_follow/follow_log').gives([trackedCustomer]),
  setDragCustomerType: post<{ follow_id: Id; custom_type: Id }>('/mobile/drag_follow/follow_type'),
  /** Without a `custom_type` the level stays. */
  submitDragCustomer: post<{ follow_id: Id; follow_time: number; content: string; custom_type: Id }>(
    '/mobile/drag_follow/follow',
  ),

  // ---- figures for the merchant centre

  /** How often what the user shares was opened: ever, today, yesterday. */
  getDragSupplierInfo: post('/mobile/drag/databoard').gives({ num_1: 0, num_2: 0, num_3: 0 }),
  /** The same day by day, the newest last. */
  getDragSupplierLine: post('/mobile/drag/hit_week').gives({ day: [''], num: [0] }),
}
