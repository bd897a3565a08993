import { supplierProduct } from '@/api/supplier'
import { productTable } from '@/domain/product'
import { empty, fromJson, type Id, same } from '@/domain/record'
import { newRow, type SkuRow, type SpecNode, specNode } from '@/domain/sku-rows'
import { readDetail } from './detail'

type Stored = typeof supplierProduct

/** What a product is sold in. */
export interface Skus {
  /** The template; 0: a single specification. */
  sku_id: number
  sku_json: SkuRow[]
  /** The ticked values. */
  values: SpecNode[]
}

/** A stored product as the form has it, with lists and plain text in place of JSON and markup; or what a new one begins with. */
export function formOf(stored?: Stored) {
  const product = stored ?? { ...empty(supplierProduct), stock: '999', weight_fix: 'KG', is_mail: 1 }
  return {
    ...product,
    pictures: product.piclink.map(({ piclink }) => piclink),
    params: fromJson(product.pro_params, productTable),
    ...readDetail(product.content),
    values: fromJson(product.attr, [specNode]),
  }
}
export type Form = ReturnType<typeof formOf>

export interface Category {
  id: number
  title: string
  z: Category[]
}
/** What a category and the one above it are called. */
export function categoryName(tree: Category[], [first, second]: Id[]) {
  const above = tree.find(({ id }) => same(id, first))
  const below = above?.z.find(({ id }) => same(id, second))
  return [above, below].flatMap((one) => one?.title ?? []).join('/')
}

/** The form as it is sent. */
export function recordOf(form: Form, stored: Stored, names: Record<'cate_cn' | 'shop_cate_cn' | 'sku_cn', string>) {
  const { id: _, pictures, params, text, photos, values, ...product } = form
  const { cate_father, shop_cate_father, sku_id, sku_json, price, cost_price, stock } = product
  const idOf = (picture: string) => stored.piclink.find(({ piclink }) => piclink === picture)?.id ?? 0
  const single = { ...(sku_json.find(({ iden }) => !iden) ?? newRow), price, cost_price, stock }
  return {
    ...product,
    ...names,
    piclink: JSON.stringify(pictures.map((piclink) => ({ id: String(idOf(piclink)), piclink }))),
    content: photos.join('@'),
    content1: text,
    cate_id: cate_father.at(-1) ?? 0,
    cate_father: JSON.stringify(cate_father),
    shop_cate_id: shop_cate_father.at(-1) ?? 0,
    shop_cate_father: JSON.stringify(shop_cate_father),
    pro_params: JSON.stringify(params),
    attr: JSON.stringify(sku_id ? values : []),
    sku_json: JSON.stringify(sku_id ? sku_json : [single]),
  }
}
