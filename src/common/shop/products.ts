import type { Id } from '@/domain/record'
import { push, top } from '@/engine'

/** Opens a product; what is bought there counts for the micro-shop that the user came through. */
export const openProduct = (id: Id) => void push('/pages/shop/shopdetail/shopdetail', { id, mid: top()?.query.mid })
