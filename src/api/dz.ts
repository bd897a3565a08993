import type { Yuan } from '@/domain/money'
import type { Id } from '@/domain/record'
import { type Shelf, shelfRow } from '@/domain/shelf'
import { type Paging, post } from './request'
import { couponStock } from './shareholder'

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
  avatar: '',
  nickname: '',
  username: '',
  sex: 0,
  status: '' as '' | '回关' | '已关注' | '互关',
}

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
}
