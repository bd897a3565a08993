import type { Yuan } from '@/domain/money'
import { productListItem, shopInfo } from '@/domain/product'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** One line of the cart. */
export const cartItem = {
  id: 0,
  /** The merchant; 0 is the platform's own shop. */
  sid: 0,
  pid: 0,
  number: 0,
  /** The chosen specification: "颜色:雾蓝 尺寸:20寸". */
  sku_cn: '',
  sku_id: '',
  uid: '',
  created_time: 0,
  pro: {
    id: 0,
    title: '',
    price: '' as Yuan,
    piclink: '',
    /** JSON text of a list of words. */
    tags: '',
  },
}

/** What the cart holds of one merchant. */
export const cartGroup = { info: { sid: 0, shop_title: '' }, data: [cartItem] }

/** Videos and articles that are mixed into a list of products, and after how many cards they come. */
const between = {
  video: [{ v_id: 0, cover1: '', title1: '', volume: 0 }],
  video_num: 0,
  video_nums: 0,
  /** `link`, where there is one, opens instead of the article. */
  news: [{ news_id: 0, piclink: '', link: '' }],
  advert_num: 0,
}

/** Without one, the server's own order. */
export type ProductOrder = 'invent_sale_desc' | 'price_asc' | 'price_desc' | 'discount_px' | 'created_time_desc'

/** `1`: of the cart, the stock and the prices that members of staff have for their customers. */
interface Staff {
  is_operate?: 1
}

export const getProduct = {
  /** `mid`: the micro-shop it was found in. With the user's position the merchant's distance is known. */
  getProductInfo: post<{ id: Id; mid?: Id; latitude?: Id; longitude?: Id } & Staff>('/mobile/product/info').gives(
    shopInfo,
  ),
  /** Every filter is optional. `shop_cate_id`: a merchant's own category; `receiving_uid`: what a master offers. */
  getProductList: post<
    Partial<Paging> & {
      cate_id?: Id
      types?: Id
      sid?: Id
      shop_cate_id?: Id
      title?: string
      order_sn?: ProductOrder
      show_types?: 1
      is_ad?: 1
      receiving_uid?: Id
    }
  >('/mobile/product/lists').gives({ data: [productListItem], ...between }),
  getProductRecommend: post('/mobile/news/product').gives({ product: [productListItem] }),

  // ---- cart

  /** How many things are in the cart. */
  getCartNumber: post<{ sid?: Id }>('/mobile/cart/number').gives(0),
  getCardList: post<{ sid?: Id } & Staff>('/mobile/cart/lists').gives([cartGroup]),
  /**
   * Sets how many of a product are in the cart. `group_id`: the group to join; `mid`: the micro-shop it was found in.
   * Gives the id of the cart line; `types` "0": it is a new one.
   */
  addCartNumber: post<{ pid: Id; number: number; sku_iden?: string; group_id?: Id; mid?: Id } & Staff>(
    '/mobile/cart/add_cart',
  ).gives({ id: 0, types: '' }),
  editCardNumber: post<{ id: Id; number: number } & Staff>('/mobile/cart/cart_num'),
  editCartSku: post<{ id: Id; card_id: Id; pid: Id; sku_iden: string; number: number }>('/mobile/cart/edit_cart'),
  /** `id_str`: cart lines joined by "@". */
  delCardMore: post<{ id_str: string } & Staff>('/mobile/cart/del_all'),
}
