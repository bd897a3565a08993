import { cartItem } from '@/domain/cart'
import { pickedProduct } from '@/domain/picks'
import { productListItem } from '@/domain/product'

/** What the pages of shareholders and staff share. */
export const shareholder = {
  /** Picked for restocking, until they are sent. */
  replenishList: [pickedProduct],
  /** The cart in which staff gather what a customer buys. */
  sellShopList: [cartItem],
  /** The product that a marketing post is about. */
  marketingsource: productListItem,
}
