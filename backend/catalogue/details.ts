import { KIND, shopInfo } from '@/domain/product'
import { empty } from '@/domain/record'
import { type Member, members, publicProfileOf } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { kilometresTo, shopOf, workersAt } from '~/merchant/shops'
import { standingOf, workOf } from '~/merchant/standing'
import { isPostedFree } from '~/orders/delivery'
import { ownerOf } from '~/orders/sides'
import { termsOf } from '~/promotions/promotions'
import { pickFields } from '~/rows'
import { explainedBy, pathOf } from './categories'
import { favourites } from './favourites'
import { attributes, isOnSale, type Product, skus, titledRows } from './products'
import { reviewsOf } from './reviews'

export const collected = favourites(({ id }) => [[], [2131, 1053, 2088, 2065, 1011], [2140, 2045]][id] ?? [])

const pictures = ({ piclink, pictures, values }: Product) => [
  ...new Set([piclink, ...pictures, ...values.map((value) => value.piclink).filter(Boolean)]),
]

/** Each line is a paragraph; what merchants type is text, whatever it looks like. */
export const markup = (text: string, photos: string[]) =>
  [
    ...(text ? text.split('\n') : []).map((line) => `<p>${escaped(line)}</p>`),
    ...photos.map((piclink) => `<p><img src="${escaped(piclink)}"></p>`),
  ].join('')
const escaped = (text: string) =>
  text.replace(/[&<>"]/g, (char) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;' })[char] ?? '&quot;')

/** What the category says of everything in it stands in for a text, until its merchant has written or shown something. */
function text(product: Product) {
  const { title, sub_title, content, photos } = product
  if (photos) return markup(content, photos)
  const template = pathOf(product.cate_id).find((category) => category.content)?.content ?? ''
  const words = content || template.replaceAll('{name}', title.split(' ')[0]!).replaceAll('{sub_title}', sub_title)
  return markup(words, pictures(product).slice(1))
}

type Sold = Pick<Product, 'id' | 'types' | 'stock' | 'real_sale' | 'created_time'>
/** Neighbours who have just bought it; nobody buys what is still being auctioned. */
const buyers = ({ id, types, stock, real_sale, created_time: since }: Sold) =>
  [1, 2, 3, 4]
    .map((n) => ({
      ...publicProfileOf(members[2 + ((id * n) % 58)]!),
      created_time: now() - Math.round((n ** 2 * (id % 7) + n) * 0.4 * HOUR),
    }))
    .filter(({ created_time }) => types !== KIND.auction && stock && real_sale && created_time > since)

/** What its merchant promises, and what is true of all in its category. */
function facts(product: Product) {
  const own = [
    { title: '保障服务', desc: product.commodity_protection },
    { title: '发货地址', desc: product.delivery_address },
    { title: '运费', desc: isPostedFree(product) ? '包邮' : '' },
  ]
  return [...own.filter(({ desc }) => desc), ...titledRows(explainedBy(product.cate_id))]
}

function merchant({ sid }: Product, from: { latitude: string; longitude: string }): (typeof shopInfo)['shop'] {
  const shop = shopOf(sid)
  return shop
    ? { ...shop, ...standingOf(shop), distance: Math.max(Math.round(kilometresTo(shop, from) * 1000), 0) }
    : empty(shopInfo.shop)
}

/** Who would come. */
function servedBy({ sid, id, types }: Product) {
  const staff = types === KIND.service ? workersAt(sid) : []
  const worker = staff[id % staff.length]
  return worker ? { ...worker, ...workOf(worker) } : empty(shopInfo.receiving_ar)
}

/** Who answers questions: whoever would come, else the merchant; without either the platform does. */
function askedAbout(product: Product, user?: Member) {
  const worker = servedBy(product)
  const asked = 'uid' in worker && product.sid ? `u${worker.uid}` : ownerOf(product.sid)?.im
  return asked && asked !== user?.im ? `/pages/chat/chat_page/chat_page?id=${asked}` : ''
}

type Details = typeof shopInfo & { stock: number }
/** The whole record of a product, as this user sees it from where they are. */
export function details(product: Product, user?: Member, from = { latitude: '', longitude: '' }): Details {
  const { id, sku_id, pro_params } = product
  const reviews = reviewsOf(product)
  const terms = termsOf(product, user)
  return {
    ...pickFields(product, shopInfo),
    sku_id: String(product.values.length && sku_id),
    attr: attributes(product),
    sku_json: skus(product),
    is_show: Number(isOnSale(product)),
    img_json: pictures(product).map((piclink) => ({ piclink })),
    views: 12 + (product.real_sale % 89),
    shop: merchant(product, from),
    receiving_ar: servedBy(product),
    kf_im: askedAbout(product, user),
    collect: collected.has(user, id),
    talk_num: reviews.length,
    one_talk: reviews[0] ?? empty(shopInfo.one_talk),
    content: text(product),
    explain_tables: JSON.stringify(facts(product)),
    pro_params: JSON.stringify(pro_params),
    order_ar: buyers({ ...product, ...terms }),
    ...terms,
  }
}
