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
}

export const getDelivery = {
  /** The store that delivers to a place; false: none does. */
  getDeliveryStoreList: post<{ latitude: Id; longitude: Id }>('/mobile/rider/extract').gives(
    undefined as Id | false | undefined,
  ),

  // ---- riders

  getRiderCenter1: post('/mobile/rider/member').gives(riderCounts),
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
}
