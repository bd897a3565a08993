import type { Yuan } from '@/domain/money'
import type { Id } from '@/domain/record'
import { getDelivery } from './delivery'
import { post } from './request'

/** What an errand costs, and what that is made of. */
export const errandPriceRecord = {
  sum_money: '' as Yuan,
  run_distribution: '' as Yuan,
  run_distance_price: '' as Yuan,
  run_weight_price: '' as Yuan,
  run_time_price: '' as Yuan,
  run_bao_price: '' as Yuan,
  add_money: '' as Yuan,
}

/** What somebody wants to have bought; `remark`: words joined by "@" that describe it. */
export const errandCategory = { title: '', piclink: '', remark: '' }

/** Fetched at one address of the user and brought to another. `run_time` is in seconds; what wasn't chosen is empty. */
export interface RunForm {
  address_id: Id
  address_id2: Id
  run_class: string
  run_weight: Id
  add_money: string
  /** What it is insured for. */
  run_value: string
  run_time: number
}
/** Bought at a place, or near by, and brought to an address of the user. */
export interface BuyForm {
  address_id: Id
  add_money: string
  run_time: number
  mail_longitude3?: Id
  mail_latitude3?: Id
}
interface Saved {
  run_types: Id
  /** "1": the rider types codes. */
  run_is_check: string
  run_remarks: string
  /** Where the user is. */
  latitude?: Id
  longitude?: Id
}
type Town = 'mail_province3' | 'mail_city3' | 'mail_area3' | 'mail_town3' | 'mail_address3'

export const getErrand = {
  getOrderRunPrice: post<RunForm>('/mobile/run/price').gives(errandPriceRecord),
  getOrderBuyPrice: post<BuyForm>('/mobile/run/price2').gives(errandPriceRecord),
  /** The order to pay, or a page to open instead. */
  submitRunOrder: post<RunForm & Saved>('/mobile/run/save').gives(''),
  /** `run_img`: JSON text of a list of pictures. */
  submitBuyOrder: post<
    BuyForm & Saved & { run_img: string; run_predict_money: string } & Partial<Record<Town, string>>
  >('/mobile/run/save2').gives(''),
  getBuyCate: post('/mobile/run_cate/lists').gives([errandCategory]),
  cancelOrder: post<{ id: Id; cancel_remark: string }>('/mobile/run/close_order').gives(''),

  /** The same as for riders. */
  confirmPickOrder: getDelivery.confirmRunPickOrder,
}
