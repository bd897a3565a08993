import { fen, type Yuan, yuan } from '@/domain/money'
import { KIND, type shopInfo, type sku } from '@/domain/product'
import { shaped } from '@/domain/record'
import levels from '~/data/levels.json'
import { findRow } from '~/rows'
import { table } from '~/seed'

/** What the promotions of the different kinds set. */
const terms = {
  limited_price: '' as Yuan,
  discount_limit: 0,
  day_limit: 0,
  day_limit_buy: 0,
  all_limit_buy: 0,
  group_people: 0,
  group_discount: 0,
  group_face: 0,
  bargain_price: '' as Yuan,
  bargain_number: 0,
  down_pay: '' as Yuan,
  days: 0,
  /** "100:188@300:178": from how many on the price falls to what. */
  ladder: '',
  score_rob: '' as Yuan,
  starting_price: '' as Yuan,
  step: 0,
  auction_types: 0,
  auction_margin: '' as Yuan,
  group_buy_price: '' as Yuan,
  group_buy_number: 0,
  /** So many neighbours take part at any time. */
  group_buy_join: 0,
  solitaire_price: '' as Yuan,
}
const goods = table('products', {
  id: 0,
  title: '',
  sub_title: '',
  piclink: '',
  cate_id: 0,
  sid: 0,
  types: 0,
  price: '' as Yuan,
  market_price: '' as Yuan,
  stock: 0,
  real_sale: 0,
  invent_sale: 0,
  label: '',
  attr: '',
  video: '',
  pro_params: '',
  content: '',
}).map((product) => ({
  ...product,
  ...terms,
  /** The product that is sold; another one for promotions. */
  pid: product.id,
  price: yuan(fen(product.price)),
  market_price: yuan(fen(product.market_price)),
}))
export type Product = (typeof goods)[number]

/** A promotion sells a product under its own id, with values of its own. */
const promotions = table('promotions', { id: 0, types: 0, pid: 0, values: '' }).map(({ values, ...own }) => {
  const product = findRow(goods, own.pid)
  const set = Object.fromEntries(values.split(' ').map((value) => value.split('=')))
  const [real_sale, invent_sale] = [product.real_sale, product.invent_sale].map((sold) => Math.round(sold / 20))
  const promotion = shaped({ ...product, ...own, real_sale, invent_sale, ...set }, product)
  return { ...promotion, price: yuan(fen(promotion.price)) }
})

/** Everything that is sold. */
export const products: Product[] = [...goods, ...promotions]

const isService = ({ types }: Product) => types === KIND.service || types === KIND.storeBooking
/** Whether it has to be sent somewhere. */
export const isPhysical = (product: Product) => !isService(product)

interface Value {
  group: string
  id: string
  name: string
  piclink: string
  more: number
}
/** "颜色=雾蓝#haze,石墨;尺寸=20寸,24寸+70": a value may have a picture, and cost more. */
const groupsOf = ({ pid, attr }: Product) =>
  attr
    .split(';')
    .filter(Boolean)
    .map((written, g) => {
      const [title = '', list = ''] = written.split('=')
      const values = list.split(',').map((value, v): Value => {
        const [, name = '', picture, more = '0'] = /^([^#]*?)(?:#(\w+))?(?:\+([\d.]+))?$/.exec(value) ?? []
        const piclink = picture ? `product/${pid}-${picture}.webp` : ''
        return { group: String(g + 1), id: String(v + 1), name, piclink, more: fen(more) }
      })
      return { title, values }
    })

/** The groups of specification values, as a product's record has them. */
export const attributes = (product: Product): (typeof shopInfo)['attr'] =>
  groupsOf(product).map(({ title, values }) => ({
    title,
    info: values.map(({ group, id, name, piclink }) => ({ parent_id: group, sku_id: id, sku_title: name, piclink })),
  }))

/** What members of each level pay; a promotion has one price for all. */
function memberPrices(product: Product, price: number) {
  const tenths = levels.map((level) => ({ ...level, of: isService(product) ? level.services : level.goods }))
  return Object.fromEntries(
    tenths
      .filter(({ of }) => product.pid === product.id && of < 10)
      .map(({ rating, of }) => [rating, { price: yuan(Math.round((price * of) / 100) * 10) }]),
  )
}

/** Every combination of specification values; a single one where there is nothing to choose. */
export const skus = (product: Product): (typeof sku)[] =>
  groupsOf(product)
    .reduce<Value[][]>((all, { values }) => all.flatMap((one) => values.map((value) => [...one, value])), [[]])
    .map((values, i) => {
      const price = values.reduce<number>((sum, { more }) => sum + more, fen(product.price))
      return {
        ...values.map(({ name }) => name),
        0: values[0]?.name ?? '',
        id: values.length ? product.id * 100 + i : 0,
        iden: values.map(({ group, id }) => `${group}:${id}`).join('@'),
        price: yuan(price),
        stock: Math.max(product.stock - i * 6, 0),
        rating_json: memberPrices(product, price),
      }
    })

/** What the neighbourhood buys most. */
export const popular = products
  .filter(({ types }) => types === KIND.ordinary || types === KIND.service)
  .sort((a, b) => b.real_sale - a.real_sale)
