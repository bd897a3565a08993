import { fen, yuan } from '@/domain/money'
import { KIND, productListItem, type shopInfo } from '@/domain/product'
import { one, only } from './rows'
import { table } from './seed'

const goods = table('products', {
  id: 0,
  title: '',
  sub_title: '',
  piclink: '',
  cate_id: 0,
  sid: 0,
  types: 0,
  price: '',
  market_price: '',
  stock: 0,
  real_sale: 0,
  invent_sale: 0,
  label: '',
  attr: '',
  content: '',
})
export type Product = (typeof goods)[number]

/** A promotion sells a product under its own id, with values of its own. */
const promotions = table('promotions', { id: 0, types: 0, pid: 0, values: '' }).map(({ pid, values, ...own }) => ({
  ...one(goods, pid),
  ...own,
  ...Object.fromEntries(values.split(' ').map((value) => value.split('='))),
}))

/** Everything that is sold. */
export const products: Product[] = [...goods, ...promotions].map((row) => ({
  ...row,
  price: yuan(fen(row.price)),
  market_price: yuan(fen(row.market_price)),
}))

/** Whether it has to be sent somewhere. */
export const isPhysical = ({ types }: Product) => types !== KIND.service && types !== KIND.storeBooking

interface Value {
  group: string
  id: string
  name: string
  piclink: string
  more: number
}
/** "颜色=雾蓝#haze,石墨;尺寸=20寸,24寸+70": a value may have a picture, and cost more. */
const groupsOf = ({ id, attr }: Product) =>
  attr
    .split(';')
    .filter(Boolean)
    .map((written, g) => {
      const [title = '', list = ''] = written.split('=')
      const values = list.split(',').map((value, v): Value => {
        const [, name = '', picture, more = '0'] = /^([^#+]*)(?:#(\w+))?(?:\+([\d.]+))?$/.exec(value) ?? []
        const piclink = picture ? `product/${id}-${picture}.webp` : ''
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

/** Every combination of specification values, with its name in words; a single one where there is nothing to choose. */
export const skus = (product: Product) =>
  groupsOf(product)
    .reduce<Value[][]>((all, { values }) => all.flatMap((one) => values.map((value) => [...one, value])), [[]])
    .map((values, i) => ({
      id: values.length ? product.id * 100 + i : 0,
      iden: values.map(({ group, id }) => `${group}:${id}`).join('@'),
      words: values.map(({ name }) => name).join('，'),
      price: yuan(values.reduce<number>((sum, { more }) => sum + more, fen(product.price))),
      stock: product.stock,
    }))

/** A product in a list. */
export const listed = (product: Product): typeof productListItem => ({
  ...only(product, productListItem),
  label: words(product.label)
    .map((word) => `<span>${word}</span>`)
    .join(''),
  sku_id: product.attr ? product.id : 0,
  sale: product.real_sale + product.invent_sale,
})
const words = (list: string) => list.split('@').filter(Boolean)

/** What the neighbourhood buys most. */
export const popular = products
  .filter(({ types }) => types === KIND.ordinary || types === KIND.service)
  .sort((a, b) => b.real_sale - a.real_sale)
