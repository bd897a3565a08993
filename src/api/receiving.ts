import { regions } from '@/domain/address'
import type { Yuan } from '@/domain/money'
import { orderInfo } from '@/domain/order'
import { productListItem } from '@/domain/product'
import { type Id, maybe } from '@/domain/record'
import { shopPlace } from '@/domain/supplier'
import { type Paging, post } from './request'

/** Somebody who comes to people's homes, as lists show them. `employment`: see `yearsOf`. */
export const receivingMasterRecord = {
  id: 0,
  /** The `id` of the account. */
  uid: 0,
  name: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  birthday: 0,
  station: '',
  employment: 0,
  /** Words joined by "@". */
  label: '',
  introduce: '',
  complete_number: 0,
  star: 0,
}
/** The same, with the institution that they work for. */
export const listedWorker = { ...receivingMasterRecord, shop_title: '' }

/** Half an hour in which somebody can come: its begin in seconds from midnight. */
export const slot = { value: 0, text: '' }

const titled = { title: '' }
/** Where an institution is, and how it is reached. */
export const institutionPlace = { id: 0, ...shopPlace }
/** The same, whole. Only the worker gets phones, house number and position; of all others they are empty. */
export const workerInfo = {
  ...listedWorker,
  /** 0: the platform hasn't looked at their papers yet. */
  is_check: 0,
  /** The institution, where they can be asked for and found; to somebody who owns one of several it is that one. */
  shop: institutionPlace,
  /** Good reviews, in hundredths; how many services there are, and some of them. */
  hpl: 0,
  cate_number: 0,
  pro_lists: [productListItem],
  /** What they do for the institution, told only to its owner. */
  order_lists: [orderInfo],
  /** This month's wages and the deposit, as they were at the moment `now`; told only to the worker. */
  now: 0,
  month_money: '' as Yuan,
  margin: '' as Yuan,
  /** How many customers are content, in hundredths. */
  good_bili: 0,
  /** Pictures, read by `picturesIn`. */
  introduce_piclink: '',
  certificate: '',
  /** JSON text of a list of `title` and `desc`. */
  information: '',
  province: '',
  city: '',
  /** Where they start from: the place and the house number, joined by the first "-". */
  add: '',
  cz_latitude: '',
  cz_longitude: '',
  tel: '',
  /** Whom to call when something happens to them. */
  urgent: '',
  /** 1: on duty. */
  is_work: 0,
  /** 1: is chosen when a service is booked; 0: takes what waits for anybody. */
  receiving_is_appoint: 0,
  /** When they can be booked, today and tomorrow; empty when that was never set. */
  my_time: [[slot]],
  /** So many orders a day, 0: any number; and the platform's share in hundredths. */
  quota: 0,
  fee: 0,
  receiving_master_region: [titled],
  receiving_master_cate: [titled],
}

/** What a worker can change. */
export type WorkerForm = Pick<
  typeof workerInfo,
  | ('avatar' | 'name' | 'province' | 'city' | 'add' | 'cz_latitude' | 'cz_longitude' | 'tel' | 'urgent' | 'station')
  | ('id' | 'birthday' | 'label' | 'introduce' | 'introduce_piclink' | 'certificate')
> & { employment: Id }

/** Who would like to become one; `sid` and `cate` are ids joined by "@", pictures are paths joined by "@". */
export const workerApplication = {
  name: '',
  tel: '',
  cardid: '',
  sid: '',
  cate: '',
  cardid1: '',
  cardid2: '',
  certificate: '',
  ...regions,
  add: '',
  cz_latitude: '',
  cz_longitude: '',
  // the second step
  avatar: '',
  station: '',
  employment: '',
  sex: 1,
  introduce: '',
  label: '',
  introduce_piclink: '',
}

/** Orders of a worker by how far they are, and extra hours that are still open. */
export const visitCounts = { dsm: 0, fwz: 0, ywc: 0, shz: 0, jz: 0 }

/** A worker's month; `times` lies in it, durations are in hours. */
export const workerMonth = {
  times: 0,
  complete: 0,
  service: 0,
  /** How many customers are content, in hundredths; empty until somebody has said so. */
  review: '',
  amount: '' as Yuan,
  complete_service: 0,
  cancel_service: 0,
  ave_time: 0,
  complete_time: 0,
}
/** `tel` lacks its middle. */
export const rankedWorker = { id: 0, uid: 0, name: '', avatar: '', tel: '', xl: 0 }

/** A service that can go on for longer. `price` is for `door_time` minutes. */
export const clockService = {
  id: 0,
  title: '',
  sku_cn: '',
  price: '' as Yuan,
  door_time: 0,
  pro: maybe({ piclink: '', sub_title: '', invent_sale: 0, real_sale: 0 }),
}
/** Who could give it; `distance` is in metres. */
export const clockWorker = {
  ...receivingMasterRecord,
  distance: 0,
  /** Above 0: on duty. */
  is_work: 0,
}

type Place = { latitude?: Id; longitude?: Id }

const own = {
  // ---- workers, as everybody sees them
  /** The region whose workers serve a place; false: none does. */
  getReceivingRegionList: post<{ latitude: Id; longitude: Id }>('/mobile/receiving/index').gives(
    undefined as Id | false | undefined,
  ),
  getReceivingMasterList: post<
    Partial<Paging> & {
      cate_id?: Id
      name?: string
      station?: string
      sex?: Id
      title?: string
      /** Those of one institution, wherever it is. */
      sid?: Id
      /** 1: the best first, 2: the best last. */
      sort_type?: 1 | 2
      /** Doctors alone, unless a name, a category or an institution is asked for. */
      is_doctor?: 1
    }
  >('/mobile/receiving/lists').gives([listedWorker]),
  getReceivingMasterDetail: post<{ id: Id }>('/mobile/receiving/info').gives(workerInfo),
  /** The best first; `times`: the first second of a month. */
  getReceivingRankingList: post<{ times: number }>('/mobile/receiving/ranking_list').gives([rankedWorker]),

  // ---- workers, for themselves
  saveReceivingInfo: post<WorkerForm>('/mobile/receiving/saveedit'),
  /** `my_time`: JSON text of the hours of today and tomorrow. */
  getReceivingCzLocation: post<{
    add: string
    add2: string
    cz_latitude: Id
    cz_longitude: Id
    my_time: string
  }>('/mobile/receiving/cz_location'),
  exchangeReceivingMasterStatus: post<{ is_work: 0 | 1 }>('/mobile/receiving/work'),
  getReceivingOrderNumber: post('/mobile/receiving/order_number').gives(visitCounts),
  getReceivingOrderCount: post<Paging>('/mobile/receiving/count').gives([workerMonth]),
  /** Gives a text to show. */
  receiving_call_police: post('/mobile/receiving/call_police').gives(''),

  // ---- applications
  receiving_find_apply: post('/mobile/receiving/find_apply').gives(
    maybe({
      ...workerApplication,
      /** 0 under review, 1 approved, 2 refused for the reason in `check_remark`; left out: not yet applied. */
      is_check: undefined as Id | undefined,
      check_remark: '',
      receiving_master_shop: [{ id: 0, shop_title: '' }],
      receiving_master_cate: [{ id: 0, title: '' }],
    }),
  ),
  receiving_apply: post<typeof workerApplication>('/mobile/receiving/apply'),

  // ---- a worker's orders; pictures are joined by "@"
  /** Those that wait for anybody. */
  getReceivingOrderList: post<Paging & Place>('/mobile/receiving/order').gives([orderInfo]),
  /** The worker's own; "加钟订单" are extra hours that are still open. */
  getReceivingMyOrder: post<Paging & Place & { status?: string; title?: string; oid?: string; times?: number }>(
    '/mobile/receiving/my_order',
  ).gives([orderInfo]),
  /** For both sides. */
  getReceivingOrderInfo: post<{ id: Id }>('/mobile/receiving/my_order_info').gives(orderInfo),
  /** Takes one that waits for anybody. */
  clickReceivingSnatchOrder: post<{ id: Id }>('/mobile/receiving/gunlist'),
  startServiceReceivingOrder: post<{ id: Id; receiving_open_piclink: string }>('/mobile/receiving/open_order'),
  /** Puts it off, once. */
  suspendServiceReceivingOrder: post<{ id: Id; receiving_suspend: string; receiving_suspend_time: number }>(
    '/mobile/receiving/suspend',
  ),
  /** `receiving_code`: told by the buyer when the work is done; without it the buyer confirms that by hand. */
  completeServiceReceivingOrder: post<{ id: Id; receiving_code?: string; receiving_complete_piclink?: string }>(
    '/mobile/receiving/complete_order',
  ),
  /** Ends an extra hour. */
  receiving_complete_order_jz: post<{ id: Id }>('/mobile/receiving/complete_order_jz'),
  /** Sends a code to whoever takes it over; gives the ticket that comes back as `unicode`. */
  getTransferReceivingOrderCode: post<{ id: Id; tel: string; quhao: 86 }>('/mobile/receiving/transfer_sms').gives(''),
  submitTransferReceivingOrder: post<{ id: Id; tel: string; unicode: string; code: string }>(
    '/mobile/receiving/transfer_order',
  ),
  addProjectReceivingOrder: post<{ id: Id; title: string; money: string }>('/mobile/receiving/additions'),
  /** By the `id` of the item. */
  deleteProjectReceivingOrder: post<{ id: Id }>('/mobile/receiving/additions_del'),
  masterCancelReceivingOrder: post<{ id: Id; admin_remark: string }>('/mobile/receiving/cancel_order'),
  userCancelReceivingOrder: post<{ id: Id; admin_remark: string }>('/mobile/receiving/user_cancel_order'),

  // ---- further visits after a service: asked for by its id, ended by their own
  addAfterSaleReceivingOrder: post<{
    id: Id
    receiving_remark: string
    receiving_time: number
    receiving_piclink: string
  }>('/mobile/receiving/receiving_service'),
  userCancelAfterSaleReceivingOrder: post<{ id: Id; remark: string }>('/mobile/receiving/receiving_service_del'),
  masterCancelAfterSaleReceivingOrder: post<{ id: Id; remark: string }>('/mobile/receiving/receiving_service_del2'),
  confirmOverAfterSaleReceivingOrder: post<{ id: Id; receiving_complete_piclink: string }>(
    '/mobile/receiving/receiving_service_complete',
  ),

  // ---- extra hours
  receiving_clock_pro: post('/mobile/receiving/clock_pro').gives([clockService]),
  receiving_clock_confirm: post<{ id: Id; latitude?: Id; longitude?: Id; province?: string; city?: string }>(
    '/mobile/receiving/clock_confirm',
  ).gives([clockWorker]),
  /** The order to pay, or a page to open instead. */
  receiving_clock_order: post<{ id: Id; number: number; receiving_uid: Id }>('/mobile/receiving/clock_order').gives(''),

  /** The platform no longer has it. */
  submitPosition: post('/mobile/receiving/location'),
}

export const getReceiving = { ...own, getReceivingOrderDetail: own.getReceivingOrderInfo }
