import type { Yuan } from '@/domain/money'
import { orderInfo } from '@/domain/order'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** Orders that wait for a rider, and the rider's own by how far they are; of those that are over only today's. */
export const riderCounts = {
  received: 0,
  today_ylq_number: 0,
  today_psz_number: 0,
  today_number: 0,
  today_yqx_number: 0,
  /** What lies in these funds, and how much of a deposit is asked for. */
  wages: '' as Yuan,
  margin: '' as Yuan,
  rider_bond: '' as Yuan,
  today_money: '' as Yuan,
}

const own = {
  /** The store that delivers to a place; false: none does. */
  getDeliveryStoreList: post<{ latitude: Id; longitude: Id }>('/mobile/rider/extract').gives(
    undefined as Id | false | undefined,
  ),

  // ---- riders

  getRiderCenter1: post('/mobile/rider/member').gives(riderCounts),
  /** Orders that were taken. */
  getRiderCenter2: post('/mobile/rider/member2').gives({ rider_number: 0, month_number: 0, yesterday_number: 0 }),
  /** What they have brought. */
  getRiderCenter3: post('/mobile/rider/member3').gives({
    money: '' as Yuan,
    month_money: '' as Yuan,
    yesterday_money: '' as Yuan,
  }),
  /** 1: goes on duty. */
  exchangeRiderWorkStatus: post<{ is_rider_work: 0 | 1 }>('/mobile/rider/work'),
  /** Orders that wait for a rider. */
  getRiderOrderList: post<Paging & { oid?: string }>('/mobile/rider/receive_lists').gives([orderInfo]),
  /** The rider's own, by the status that riders see. */
  getRiderReceiveList: post<Paging & { status: string; oid?: string }>('/mobile/rider/my_receive').gives([orderInfo]),
  receiveRiderOrder: post<{ id: Id }>('/mobile/rider/receive'),
  confirmRunPickOrder: post<{ id: Id; receive_code?: string }>('/mobile/rider/confirm_receipt'),
  /** `rider_upload_img`: JSON text of pictures that prove what was paid for the goods. Gives a text to show. */
  confirmRiderOrderOver: post<{ id: Id; rider_code?: string; rider_upload_img?: string }>(
    '/mobile/rider/confirm_receive',
  ).gives(''),

  // ---- what the platform no longer has

  getRiderDeliveryList: post('/mobile/rider/extract_rider'),
  getRiderMonth: post('/mobile/rider/month'),
  submitPosition: post('/mobile/rider/location'),
  getOrderTravelPrice: post('/mobile/order/travel_price'),
}

export const getDelivery = {
  ...own,
  getRiderReceiveLists: own.getRiderOrderList,
  getMyRiderOrderLists: own.getRiderReceiveList,
}
