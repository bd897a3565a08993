import { cartItem } from '@/domain/cart'

/** A product that staff picked, with its specification. */
export const pickedProduct = {
  id: 0,
  title: '',
  price: '',
  stock: 0,
  sku_iden: '',
  sku_id: '',
  sku_cn: '',
  number: 0,
  is_check: false,
  piclink: '',
}

/** What the pages of shareholders and staff share. */
export const shareholder = {
  /** Picked for restocking, until they are sent. */
  replenishList: [pickedProduct],
  /** The cart in which staff gather what a customer buys. */
  sellShopList: [cartItem],
  /** The product that a marketing post is about. */
  marketingsource: { id: 0, title: '', piclink: '', price: '' },
}
