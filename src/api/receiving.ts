import type { Yuan } from '@/domain/money'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** Somebody who comes to people's homes. */
export const receivingMasterRecord = {
  id: 0,
  uid: 0,
  name: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  station: '',
  employment: 0,
  introduce: '',
  complete_number: 0,
}

/** A service that can go on for longer. `price` is for `door_time` minutes. */
export const clockService = {
  id: 0,
  title: '',
  sku_cn: '',
  price: '' as Yuan,
  door_time: 0,
  pro: maybe({ piclink: '', sub_title: '', invent_sale: 0, real_sale: 0 }),
}
/** Who could give it. `birthday` and `employment` are moments, `distance` is in metres. */
export const clockWorker = {
  ...receivingMasterRecord,
  birthday: 0,
  distance: 0,
  /** Words joined by "@". */
  label: '',
  /** Above 0: on duty. */
  is_work: 0,
}

export const getReceiving = {
  /** The region whose workers serve a place; false: none does. */
  getReceivingRegionList: post<{ latitude: Id; longitude: Id }>('/mobile/receiving/index').gives(
    undefined as Id | false | undefined,
  ),
  getReceivingMasterList: post<Partial<Paging>>('/mobile/receiving/lists').gives([receivingMasterRecord]),

  // ---- a worker's orders; pictures are joined by "@"
  /** Takes one that waits for anybody. */
  clickReceivingSnatchOrder: post<{ id: Id }>('/mobile/receiving/gunlist'),
  startServiceReceivingOrder: post<{ id: Id; receiving_open_piclink: string }>('/mobile/receiving/open_order'),
  /** `receiving_code`: told by the buyer when the work is done. */
  completeServiceReceivingOrder: post<{ id: Id; receiving_code: string; receiving_complete_piclink: string }>(
    '/mobile/receiving/complete_order',
  ),
  /** Ends an extra hour. */
  receiving_complete_order_jz: post<{ id: Id }>('/mobile/receiving/complete_order_jz'),

  // ---- extra hours
  receiving_clock_pro: post('/mobile/receiving/clock_pro').gives([clockService]),
  receiving_clock_confirm: post<{ id: Id; latitude?: Id; longitude?: Id; province?: string; city?: string }>(
    '/mobile/receiving/clock_confirm',
  ).gives([clockWorker]),
  /** The order to pay, or a page to open instead. */
  receiving_clock_order: post<{ id: Id; number: number; receiving_uid: Id }>('/mobile/receiving/clock_order').gives(''),
}
