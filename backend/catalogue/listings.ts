import { fen } from '@/domain/money'
import { KIND, productListItem, sales } from '@/domain/product'
import { activityItem } from '@/domain/promotion'
import { parts } from '@/domain/record'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import { count, gathered } from '~/checkout/cart'
import { isWithin } from '~/merchant/shop-categories'
import { shopOf, workers } from '~/merchant/shops'
import { isPostedFree } from '~/orders/delivery'
import { termsOf } from '~/promotions/promotions'
import { pickFields, sortBy } from '~/rows'
import { explainedBy, isIn, pathOf } from './categories'
import { isOnSale, onSale, type Product, priceFor } from './products'

/** A product in a list; one of a promotion with what its kind adds. */
export function listed(product: Product, user?: Member): typeof activityItem {
  const { id, pid, values, sku_id, label, types, cate_id } = product
  const row = { ...product, ...termsOf(product, user) }
  const words = [...parts(label), ...(isPostedFree(product) ? ['包邮'] : [])]
  return {
    ...pickFields(row, pid === id ? (productListItem as typeof activityItem) : activityItem),
    price: priceFor(product, user),
    label: words.map((word) => `<span>${word}</span>`).join(''),
    tags: JSON.stringify(words),
    sku_id: values.length && sku_id,
    sale: sales(row),
    card_model: types === KIND.ordinary ? 1 : 0,
    card_number: user ? count(gathered(user).filter((line) => line.pid === id)) : 0,
    is_show: Number(isOnSale(product)),
    text_reserve: /服务保障=([^;]*)/.exec(explainedBy(cate_id))?.[1] ?? '',
    identity: isIn(cate_id, 610) ? '时令' : '',
  }
}

/** Whether a text speaks of a word, also when it puts it a little differently: most of the word's pairs of characters. */
function speaksOf(text: string, word: string) {
  if (text.includes(word)) return true
  const pairs = [...word].slice(1).map((char, i) => word[i] + char)
  return pairs.length > 1 && pairs.filter((pair) => text.includes(pair)).length / pairs.length > 0.6
}
const textOf = ({ title, sub_title, label, cate_id, sid }: Product) =>
  [title, sub_title, label, shopOf(sid)?.shop_title, ...pathOf(cate_id).map((category) => category.title)]
    .join(' ')
    .toLowerCase()

/** The smallest first. */
const ORDERS: Record<string, (product: Product, user?: Member) => number> = {
  invent_sale_desc: (product) => -sales(product),
  price_asc: (product, user) => fen(priceFor(product, user)),
  price_desc: (product, user) => -fen(priceFor(product, user)),
  discount_px: ({ price, market_price }) => fen(price) / fen(market_price),
  created_time_desc: ({ created_time }) => -created_time,
}
/** Without an order, those named like what was searched for come first, and else things of all kinds follow each other. */
const byTitle = (words: string[]) => {
  const others = ({ title }: Product) => words.filter((word) => !says(word, title)).length
  return (a: Product, b: Product) => others(a) - others(b) || ((a.id * 61) % 97) - ((b.id * 61) % 97)
}

interface Wanted {
  cate_id: string
  shop_cate_id: string
  types: string
  sid: string
  title: string
  order_sn: string
  receiving_uid: string
}

/** The products that fit every filter, in an order that `user` sees. Promotions are found by their kind alone. */
export function found(wanted: Wanted, user?: Member) {
  const { cate_id, shop_cate_id, types, sid, title, order_sn, receiving_uid } = wanted
  const worker = workers.find(({ id }) => id === Number(receiving_uid))
  const words = title.toLowerCase().split(/\s+/).filter(Boolean)
  const all = onSale().filter(
    (product) =>
      (types ? parts(types).includes(String(product.types)) : product.id === product.pid) &&
      isIn(product.cate_id, cate_id) &&
      (!Number(shop_cate_id) || isWithin(product, Number(shop_cate_id))) &&
      (!sid || product.sid === Number(sid)) &&
      (!receiving_uid || (product.types === KIND.service && worker?.sids.includes(product.sid))) &&
      words.every((word) => speaksOf(textOf(product), word)),
  )
  const figureOf = ORDERS[order_sn]
  return figureOf ? sortBy(all, (product) => figureOf(product, user)) : all.sort(byTitle(words))
}
