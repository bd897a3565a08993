import type { Yuan } from '@/domain/money'
import { productListItem } from '@/domain/product'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** A product that can be sold in a micro-shop. */
export const listingItem = {
  ...productListItem,
  /** 1: it is in the member's own. */
  is_microshop: 0,
  /** There it costs so much more, for buyers and for those who sell it on. */
  microshop_ar: maybe({ id: 0, price: '' as Yuan, agent_price: '' as Yuan }),
}

export const getStore = {
  /** What a member may put into a micro-shop of their own. */
  getStoreManageProductList: post<Paging & { title?: string; cate_id?: Id }>('/mobile/microshop/lists_product').gives([
    listingItem,
  ]),
  /** Takes products out of the micro-shop, ids joined by "@". With the `sid` of a shop they are its own, and deleted. */
  deleteStoreManageProductList: post<{ id_str: string; sid?: Id }>('/mobile/microshop/del_product'),
}
