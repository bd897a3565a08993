import { getProduct } from '@/api/product'
import { answers, refuse } from '../core'

const later = () => refuse('演示后端还不会这个')

answers(getProduct, {
  getCartNumber: () => 0,
  getCardList: () => [],
  addCartNumber: later,
  delCardMore: later,
  getProductRecommend: () => ({ product: [] }),
})
