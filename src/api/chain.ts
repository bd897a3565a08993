import type { Id } from '@/domain/record'
import { shopPlace } from '@/domain/supplier'
import { productReview } from './product'
import { type Paging, post } from './request'

/** A shop at which takeaway is collected, or that brings it; `distance` in metres. */
export const chainInfo = {
  /** 0: there is none. */
  id: 0,
  shop_title: '',
  ...shopPlace,
  shop_business_hours: '',
  /** 0 closed, 1 both ways, 2 collected only, 3 brought only. */
  shop_chain_status: 0,
  is_collect: false,
  distance: 0,
}

/** What a buyer says of a shop. `rating_cn`: the buyer's level; `piclink`: paths; `title`: what it was that was bought. */
export const storeReview = { ...productReview, piclink: [''], rating_cn: '', title: '' }

interface Place {
  province?: string
  city?: string
  area?: string
  latitude: Id
  longitude: Id
}

export const getChain = {
  /** The one for somebody at this place; `red_num`: how many coupons the user has. */
  getChainGetOne: post<Place>('/mobile/chain/get_one').gives({ ...chainInfo, red_num: 0 }),
  /** `types`: 1 those near a place, 2 the user's favourites. `is_page` 1: all of them at once. */
  getChainLists: post<Partial<Paging> & Place & { types: 1 | 2; is_page?: 1; title?: string }>(
    '/mobile/chain/lists',
  ).gives([chainInfo]),
  getChainReview: post<Paging & { id: Id }>('/mobile/chain/review').gives([storeReview]),
  getChainListsAll: post<Place & { title?: string }>('/mobile/chain/lists_all').gives([chainInfo]),
  getChainDetails: post<{ id: Id; latitude?: Id; longitude?: Id }>('/mobile/chain/details').gives(chainInfo),
  /** How many of a specification are in the cart. */
  getProductCartNumber: post<{ pid: Id; sku_iden: string }>('/mobile/chain/get_cart_number').gives(0),

  // ---- what the platform no longer has

  getChainOrderConfirm: post('/mobile/chain/order_confirm'),
  getChainPage: post('/mobile/chain/page'),
}
