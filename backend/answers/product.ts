import { getProduct } from '@/api/product'
import { advertsFor } from '../adverts'
import { cartByShop, cartOf, changeLine, count, putInCart, takeOut } from '../cart'
import { answers } from '../core'
import { details } from '../details'
import { found, listed } from '../listings'
import { popular, products } from '../products'
import { one, paged } from '../rows'
import { stored } from '../wire'

const ofShop = (sid: string) => (line: { sid: number }) => !sid || line.sid === Number(sid)

export default answers(getProduct, {
  getProductInfo: (form, { user }) => stored(details(one(products, form.id), user, form)),
  getProductList: (wanted, { user }) =>
    stored({
      data: paged(found(wanted), wanted).map((product) => listed(product, user)),
      ...advertsFor(wanted.is_ad ? Number(wanted.page) : 0),
    }),
  getProductRecommend: (_, { user }) => ({ product: stored(popular.slice(0, 20).map((one) => listed(one, user))) }),

  // ---- cart: a visitor's is empty, and asking for its number is no reason to sign in

  getCartNumber: ({ sid }, { user }) => (user ? count(cartOf(user).filter(ofShop(sid))) : 0),
  getCardList: ({ sid, is_operate }, { me }) =>
    stored(cartByShop(me, is_operate).filter(({ info }) => ofShop(sid)(info))),
  addCartNumber: (form, { me }) => putInCart(me, form),
  editCardNumber: (form, { me }) => changeLine(me, form),
  editCartSku: (form, { me }) => changeLine(me, { ...form, is_operate: '' }, form.sku_iden),
  delCardMore: (form, { me }) => takeOut(me, form),
})
