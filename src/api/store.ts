import type { Yuan } from '@/domain/money'
import { productListItem } from '@/domain/product'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** A micro-shop, as its owner has set it up. */
export const storeInfo = {
  microshop_title: '',
  microshop_logo: '',
  microshop_tel: '',
  /** Province, city and district in one text. */
  microshop_ctrl: '',
  /** "0": products in rows, "1" in two columns. */
  microshop_style: '',
  /** What stands above them: "0" a picture, "1" a card with logo and name side by side, "2" one below the other. */
  microshop_colour: '',
  microshop_bg: '',
  /** The shop that its owner runs besides; 0: none. */
  sid: 0,
}

/** A product that can be sold in a micro-shop. There it costs so much more, for buyers and for those who sell it on. */
export const listingItem = {
  ...productListItem,
  /** 0: its merchant has taken it off the shelf, so nobody sees it in a micro-shop. */
  show: undefined as Id | undefined,
  /** 1: it is in the member's own. */
  is_microshop: 0,
  /** Those in the member's own shop tell it here, */
  microshop_price: '' as Yuan,
  microshop_agent: '' as Yuan,
  /** and all that can be sold here. */
  microshop_ar: maybe({ id: 0, price: '' as Yuan, agent_price: '' as Yuan }),
}

export const getStore = {
  // ---- for everybody; `id` is the owner's

  getStoreInfo: post<{ id: Id }>('/mobile/microshop/info').gives(storeInfo),
  getStoreList: post<Partial<Paging> & { id: Id }>('/mobile/microshop/lists').gives([productListItem]),

  // ---- the member's own

  getStoreManageInfo: post('/mobile/microshop/edit').gives(storeInfo),
  saveStoreInfo: post<typeof storeInfo>('/mobile/microshop/edit_info'),
  /** What a member may put into it. */
  getStoreManageProductList: post<Paging & { title?: string; cate_id?: Id }>('/mobile/microshop/lists_product').gives([
    listingItem,
  ]),
  getStoreMyProductList: post<Paging>('/mobile/microshop/my_lists').gives([listingItem]),
  /** One of its products. */
  getStoreSuccessProduct: post<{ id: Id }>('/mobile/microshop/one').gives(listingItem),
  /** Puts a product into it, or changes for how much it is sold: whole prices, for buyers and for those who sell it on. */
  addStoreManageProductList: post<{ id: Id; price: string; agent_price: string }>('/mobile/microshop/add_product'),
  /** Takes products out of it, ids joined by "@". With the `sid` of a shop they are its own, and deleted. */
  deleteStoreManageProductList: post<{ id_str: string; sid?: Id }>('/mobile/microshop/del_product'),

  /** The platform no longer has it. */
  submitStoreLike: post('/mobile/microshop/like'),
}
