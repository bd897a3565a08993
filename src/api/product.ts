import { productListItem } from '@/domain/product'
import type { Id } from '@/domain/record'
import { post } from './request'

/** One line of the cart. */
export const cartItem = {
  id: 0,
  /** The merchant; 0 is the platform's own shop. */
  sid: 0,
  pid: 0,
  number: 0,
  /** The chosen specification in words, and its id. */
  sku_cn: '',
  sku_id: '',
  uid: '',
  created_time: 0,
  pro: { id: 0, title: '', price: '', piclink: '' },
}

/** What the cart holds of one merchant. */
export const cartGroup = { info: { sid: 0, shop_title: '' }, data: [cartItem] }

export const getProduct = {
  /** How many things are in the cart. */
  getCartNumber: post('/mobile/cart/number').gives(0),
  getCardList: post<{ sid?: Id }>('/mobile/cart/lists').gives([cartGroup]),
  /** Puts a product into the cart, or changes how many of it are there. `mid`: the micro-shop it was found in. */
  addCartNumber: post<{ pid: Id; number: number; sku_iden?: string; mid?: Id }>('/mobile/cart/add_cart'),
  /** `id_str`: cart lines joined by "@". */
  delCardMore: post<{ id_str: string }>('/mobile/cart/del_all'),
  getProductRecommend: post('/mobile/news/product').gives({ product: [productListItem] }),
}
