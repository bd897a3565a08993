import { categories, pathOf } from '~/catalogue/categories'
import { type Product, products } from '~/catalogue/products'
import { newId } from '~/rows'

/** A shop's own categories, of three levels at most. */
export interface ShopCategory {
  id: number
  sid: number
  parent_id: number
  title: string
  piclink: string
  sort: number
}

/** Shops begin with the platform's categories of what they sell. */
export const shopCategories: ShopCategory[] = []
for (const product of products) {
  if (!product.sid || product.id !== product.pid) continue
  let parent_id = 0
  for (const { title, piclink, id } of pathOf(product.cate_id).reverse()) {
    const { sid } = product
    const known = shopCategories.find((one) => one.sid === sid && one.parent_id === parent_id && one.title === title)
    const own = known ?? { id: newId(), sid, parent_id, title, piclink, sort: categories.findIndex((c) => c.id === id) }
    if (!known) shopCategories.push(own)
    parent_id = own.id
  }
  product.shop_cate_id = parent_id
}

export const childrenOf = (sid: number, parent_id: number) =>
  shopCategories.filter((one) => one.sid === sid && one.parent_id === parent_id).sort((a, b) => a.sort - b.sort)

/** All of a shop, each with those below it. */
export const treeOf = (sid: number, parent_id = 0): Branch[] =>
  childrenOf(sid, parent_id).map((category) => ({ ...category, z: treeOf(sid, category.id) }))
type Branch = ShopCategory & { z: Branch[] }

/** A category and those above it, the nearest first. */
export function lineOf(id: number): ShopCategory[] {
  const found = shopCategories.find((category) => category.id === id)
  return found ? [found, ...lineOf(found.parent_id)] : []
}
export const isWithin = ({ shop_cate_id }: Product, id: number) => lineOf(shop_cate_id).some((one) => one.id === id)
