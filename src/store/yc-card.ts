import { cartItem } from '@/domain/cart'

const chosen = { id: 0, number: 0, title: '', price: '', piclink: '' }

/** What the pages of the cloud warehouse share. */
export const ycCard = {
  /** Which of the lists the pages work on now. */
  ycType: '' as '' | 'my-yc' | 'retail-outlet' | 'exchange-goods',
  /** To restock. */
  ycCardList: [cartItem],
  cardTime: 0,
  /** To be sent out; `stock` is what the warehouse holds. */
  retailOutlet: [{ ...chosen, stock: 0 }],
  /** To be given in exchange, and what is taken for them. */
  exchangeGoods: [{ ...chosen, stock: 0 }],
  exchangeGoodsPop: [chosen],
}
