import { openRow } from '@/common/lists/rows'
import type { Id } from '@/domain/record'
import { top } from '@/engine'

/** Opens the product of a row; what is bought there counts for the micro-shop that the user came through. */
export const openProduct = (row: { id: Id }) =>
  void openRow('/pages/shop/shopdetail/shopdetail', row, { mid: top()?.query.mid })
