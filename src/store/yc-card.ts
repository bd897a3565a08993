import { cartItem } from '@/domain/cart'
import { pickedProduct } from '@/domain/picks'

/** What the pages of the cloud stock share. */
export const ycCard = {
  /** To be ordered; the server holds it, too. */
  ycCardList: [cartItem],
  /** To be sent out. */
  retailOutlet: [pickedProduct],
  /** To be given in exchange, and what is taken for them. */
  exchangeGoods: [pickedProduct],
  exchangeGoodsPop: [pickedProduct],
}
