import type { supplierProduct } from '@/api/supplier'
import { fen, isAmount, isPrice, yuan } from '@/domain/money'
import { KIND, productTable } from '@/domain/product'
import { fromJson, parts, same, shaped } from '@/domain/record'
import { faultIn, skuRow, specNode } from '@/domain/sku-rows'
import type { Member } from '~/accounts/members'
import { at, forget } from '~/alarms'
import { categories, pathOf } from '~/catalogue/categories'
import { details } from '~/catalogue/details'
import { type Combination, type Product, products, share, stockOf } from '~/catalogue/products'
import { ownSpecification, specifications, templatesFor, within } from '~/catalogue/specifications'
import { now } from '~/clock'
import { refuse } from '~/core'
import { waiting } from '~/platform/reviews'
import { findRow, need, newId, pickFields, remove } from '~/rows'
import { listPrice, ownProducts } from './product-lists'
import { lineOf, shopCategories } from './shop-categories'
import { ownShop } from './shops'

/** The platform looks at what is new within so many seconds, unless somebody decides before. */
const REVIEW = 600
const TITLE = 30

/** Main pictures have ids, by which they are taken out. */
const pictures: { id: number; product: Product; piclink: string }[] = []
function pictureOf(product: Product, piclink: string) {
  const known = pictures.find((one) => one.product === product && one.piclink === piclink)
  if (known) return known
  const picture = { id: newId(), product, piclink }
  pictures.push(picture)
  return picture
}
const mainPictures = ({ piclink, pictures }: Product) => [piclink, ...pictures].filter(Boolean)

/** Pieces are sold while somebody types: a stock that comes back as it was read stays what it is by now. */
const storedRow = { ...skuRow, stock_read: '' }

export function productToEdit(me: Member, id: string): typeof supplierProduct {
  const product = findRow(ownProducts(me), id)
  const { combinations, values, cate_id, shop_cate_id } = product
  const path = (line: { id: number }[]) => line.map(({ id }) => id).reverse()
  return {
    ...pickFields(product, { title: '', weight: '', weight_fix: '', delivery_address: '', commodity_protection: '' }),
    ...pickFields(product, { id: 0, cate_id: 0, shop_cate_id: 0, is_mail: 0, market_price: '', price: '', stock: '' }),
    cost_price: combinations[0]?.cost_price ?? '',
    piclink: mainPictures(product).map((piclink) => pickFields(pictureOf(product, piclink), { id: 0, piclink: '' })),
    content: details(product).content,
    cate_father: path(pathOf(cate_id)),
    shop_cate_father: path(lineOf(shop_cate_id)),
    pro_params: JSON.stringify(product.pro_params),
    sku_id: values.length && product.sku_id,
    attr: JSON.stringify(values),
    sku_json: combinations.map(({ names, ...row }) =>
      shaped({ ...names, ...row, rating_json: [], stock_read: row.stock }, storedRow),
    ),
  }
}

type Form = Record<
  Exclude<keyof typeof supplierProduct, 'id' | 'cate_father' | 'shop_cate_father'> | 'content1',
  string
>

/** What a product is sold in, and each with its own price and stock. */
function soldAs(me: Member, form: Form, before: Combination[]) {
  const rows = fromJson(form.sku_json, [storedRow])
  const several = Number(form.sku_id) > 0
  const sold = several ? rows : rows.slice(0, 1).map((row) => ({ ...row, iden: '' }))
  if (!sold.length) refuse('请选择商品规格')
  const fault = faultIn(sold)
  if (fault) refuse(fault.text)
  const template = several
    ? (templatesFor(me).find(({ id }) => same(id, form.sku_id)) ?? refuse('规格已被删除，请重新选择'))
    : specNode
  const named = new Map(
    (several ? template.z : []).flatMap(({ z }) => z.map((one) => [`${one.parent_id}:${one.id}`, one])),
  )
  const looks = fromJson(form.attr, [specNode])
  const combinations = sold.map(({ iden, price, cost_price, stock, stock_read }): Combination => {
    const old = before.find((one) => one.iden === iden)
    return {
      id: several ? (old?.id ?? newId()) : 0,
      iden,
      names: parts(iden).map((pair) => named.get(pair)?.title ?? refuse('规格已变更，请重新选择')),
      price: yuan(fen(price)),
      cost_price: yuan(fen(cost_price)),
      stock: old && stock === stock_read ? old.stock : Number(stock),
    }
  })
  const groups = ({ iden }: Combination) => parts(iden).map((pair) => pair.split(':')[0])
  if (new Set(combinations.map(({ iden }) => iden)).size < combinations.length) refuse('规格重复')
  if (new Set(combinations.map((one) => String(groups(one)))).size > 1) refuse('每个规格都要选择')
  return {
    sku_id: Number(form.sku_id),
    values: [...named.entries()]
      .filter(([pair]) => combinations.some(({ iden }) => parts(iden).includes(pair)))
      .map(([, { id, title, parent_id, parent_title }]) => {
        const piclink = looks.find((one) => one.id === id)?.piclink ?? ''
        return { id, title, parent_id, parent_title, piclink }
      }),
    combinations,
    price: yuan(Math.min(...combinations.map(({ price }) => fen(price)))),
    stock: stockOf(combinations),
  }
}

/** Refused where it stands beside the price while that is typed. */
function typedListPrice({ sku_id, market_price }: Form, price: number) {
  const typed = fen(market_price)
  if (market_price && !isPrice(market_price)) refuse('请填写正确的商品原价')
  if (typed && typed < price && !Number(sku_id)) refuse('商品原价不能低于售价')
  return listPrice(typed, price)
}

/** All that a merchant decides about a product; a refusal says what is wrong, before anything has changed. */
function filled(me: Member, form: Form, before?: Product) {
  need(form, { title: '商品标题', cate_id: '产品分类', [form.content ? 'content' : 'content1']: '商品详情' })
  if (form.title.length > TITLE) refuse(`商品标题最多${TITLE}个字`)
  const shown = fromJson(form.piclink, [{ piclink: '' }]).flatMap(({ piclink }) => piclink || [])
  if (!shown.length) refuse('请上传商品主图')
  if (form.weight && !isAmount(form.weight)) refuse('商品重量请填写数字')
  const { id: shop } = ownShop(me)
  const category = findRow(categories, form.cate_id)
  const own = shopCategories.find(({ id, sid }) => sid === shop && same(id, form.shop_cate_id))
  if (Number(form.shop_cate_id) && !own) refuse('商户产品分类已被删除，请重新选择')
  const sold = soldAs(me, form, before?.combinations ?? [])
  // a stored picture is there until it is taken out
  const [piclink = '', ...more] = new Set([...shown, ...(before ? mainPictures(before) : [])])
  const plain = !before || before.types === KIND.ordinary || before.types === KIND.service
  return {
    ...sold,
    title: form.title,
    piclink,
    pictures: more,
    content: form.content1,
    photos: parts(form.content),
    cate_id: category.id,
    /** A service is booked, goods are sent. */
    types: plain ? (category.is_server ? KIND.service : KIND.ordinary) : before.types,
    shop_cate_id: own?.id ?? 0,
    market_price: typedListPrice(form, fen(sold.price)),
    weight: form.weight,
    weight_fix: form.weight_fix === 'G' ? 'G' : 'KG',
    is_mail: Number(form.is_mail === '1'),
    delivery_address: form.delivery_address,
    commodity_protection: form.commodity_protection,
    pro_params: fromJson(form.pro_params, productTable).filter(({ title, desc }) => title || desc),
  }
}

/** The platform looks at it before anybody can buy it. */
function submit(product: Product) {
  Object.assign(product, { shelf: '审核中', remark: '' })
  forget(product.id)
  at(now() + REVIEW, product.id, () => {
    const review = waiting().find(({ id }) => id === product.id)
    review?.decide('')
    return !!review
  })
}

export function publishProduct(me: Member, form: Form) {
  const id = newId()
  const { id: sid } = ownShop(me)
  const product = shaped({ ...filled(me, form), id, pid: id, sid, created_time: now() }, products[0]!)
  products.push(product)
  submit(product)
}
/** What is on sale stays there with its new price; what was refused is looked at again. */
export function editProduct(me: Member, form: Form & { id: string }) {
  const product = findRow(ownProducts(me), form.id)
  Object.assign(product, filled(me, form, product))
  share(product)
  if (product.shelf === '已驳回') submit(product)
}

export function removePicture(me: Member, id: string) {
  const { product, piclink } = findRow(
    pictures.filter((picture) => ownProducts(me).includes(picture.product)),
    id,
  )
  const [first, ...more] = mainPictures(product).filter((one) => one !== piclink)
  Object.assign(product, { piclink: first ?? refuse('至少要有一张商品主图'), pictures: more })
  share(product)
}

/** What products are sold in stays. */
export function removeSpecification(me: Member, id: string) {
  const gone = within(ownSpecification(me, id))
  const product = products.find(
    ({ values, isRemoved }) => !isRemoved && values.some((value) => gone.some((one) => one.id === value.id)),
  )
  if (product) refuse(`“${product.title}”正在使用，不能删除`)
  for (const one of gone) remove(specifications, one.id)
}
