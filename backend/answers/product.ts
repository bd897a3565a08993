import { getProduct } from '@/api/product'
import { cartByShop, cartOf, putInCart, takeOut } from '../cart'
import { answers } from '../core'
import { listed, popular } from '../products'

export default answers(getProduct, {
  // a visitor's cart is empty, and asking for its number is no reason to sign in
  getCartNumber: (_, { user }) => (user ? cartOf(user).reduce((sum, { number }) => sum + number, 0) : 0),
  getCardList: ({ sid }, { me }) => cartByShop(me).filter(({ info }) => !sid || info.sid === Number(sid)),
  addCartNumber: ({ pid, number, sku_iden }, { me }) => putInCart(me, pid, Number(number), sku_iden),
  delCardMore: ({ id_str }, { me }) => takeOut(me, id_str.split('@')),
  getProductRecommend: () => ({ product: popular.slice(0, 20).map(listed) }),
})
