import type { ProductCate } from '@/api/product'
import { type Id, same } from '@/domain/record'

/** Down to a category. */
function pathTo(all: ProductCate[], id: Id): ProductCate[] {
  for (const cate of all) {
    if (same(cate.id, id)) return [cate]
    const below = pathTo(cate.z, id)
    if (below.length) return [cate, ...below]
  }
  return []
}
const firsts = ([first]: ProductCate[]): ProductCate[] => (first ? [first, ...firsts(first.z)] : [])

/**
 * The chosen category of each of the three levels: those above this one and itself, then the first of each level below.
 * Without such a category, the first ones of all.
 */
export function branchOf(all: ProductCate[], id: Id) {
  const path = pathTo(all, id)
  return [...path, ...firsts(path.at(-1)?.z ?? all)].slice(0, 3)
}
