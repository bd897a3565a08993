import { categoryIn, parentsFor } from '@/domain/shop-category'
import type { Member } from '~/accounts/members'
import { categories, pathOf } from '~/catalogue/categories'
import { type Product, products } from '~/catalogue/products'
import { refuse } from '~/core'
import { edit, findRow, need, newId, remove } from '~/rows'
import { ownShop, shops } from './shops'

/** A shop's own categories, of three levels at most. */
interface ShopCategory {
  id: number
  sid: number
  parent_id: number
  title: string
  piclink: string
  /** The lowest comes first, and of equal ones the older. */
  sort: number
}
const SORT = 10

export const shopCategories: ShopCategory[] = []
/** Shops begin with the platform's categories of what they sell. */
for (const shop of shops) {
  const { id: sid } = shop
  const goods = products.filter((product) => product.sid === sid && product.id === product.pid)
  const sold = new Set(goods.flatMap(({ cate_id }) => pathOf(cate_id)))
  const own = new Map([[0, 0]])
  for (const { id, pid, title, piclink } of categories.filter((category) => sold.has(category))) {
    own.set(id, newId())
    shopCategories.push({ id: own.get(id)!, sid, parent_id: own.get(pid)!, title, piclink, sort: SORT })
  }
  for (const product of goods) product.shop_cate_id = own.get(product.cate_id)!
  shop.shop_cate = [...sold]
    .filter(({ pid, is_server }) => !pid && is_server)
    .map(({ id }) => id)
    .join('@')
}

/** All of a shop, each with those below it. */
export const treeOf = (sid: number, parent_id = 0): Branch[] =>
  shopCategories
    .filter((one) => one.sid === sid && one.parent_id === parent_id)
    .sort((a, b) => a.sort - b.sort)
    .map((category) => ({ ...category, z: treeOf(sid, category.id) }))
type Branch = ShopCategory & { z: Branch[] }
export const ownTree = (me: Member) => treeOf(ownShop(me).id)

/** A category and those above it, the nearest first. */
export function lineOf(id: number): ShopCategory[] {
  const found = shopCategories.find((category) => category.id === id)
  return found ? [found, ...lineOf(found.parent_id)] : []
}
export const isWithin = ({ shop_cate_id }: Product, id: number) => lineOf(shop_cate_id).some((one) => one.id === id)

// ---- what merchants change

const ownCategory = (me: Member, id: string) => {
  const { id: shop } = ownShop(me)
  return findRow(
    shopCategories.filter(({ sid }) => sid === shop),
    id,
  )
}

/** Checked before it is taken over, so that a refused change leaves the category as it was. */
function filled(me: Member, category: ShopCategory, form: object) {
  const changed = edit({ ...category }, form, ['parent_id', 'title', 'piclink', 'sort'])
  changed.sort ||= SORT
  need(changed, { title: '分类标题' })
  const tree = ownTree(me)
  const parents = parentsFor(tree, categoryIn(tree, category.id))
  if (changed.parent_id && !categoryIn(parents, changed.parent_id)) refuse('不能放在该分类下，分类最多三级')
  return changed
}

export function addCategory(me: Member, form: object) {
  const { id: sid } = ownShop(me)
  shopCategories.push({
    ...filled(me, { id: 0, sid, parent_id: 0, title: '', piclink: '', sort: 0 }, form),
    id: newId(),
  })
}
export function editCategory(me: Member, form: { id: string }) {
  const category = ownCategory(me, form.id)
  Object.assign(category, filled(me, category, form))
}

/** What was in it is in the one above from then on. */
export function removeCategory(me: Member, id: string) {
  const category = ownCategory(me, id)
  if (shopCategories.some(({ parent_id }) => parent_id === category.id)) refuse('请先删除它的子分类')
  for (const product of products.filter(({ shop_cate_id }) => shop_cate_id === category.id))
    product.shop_cate_id = category.parent_id
  remove(shopCategories, id)
}
