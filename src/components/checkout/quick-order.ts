import { show, toast } from '@/common'
import { checkisLogin } from '@/common/session/session'
import type { shopInfo } from '@/domain/product'
import type { Id } from '@/domain/record'

/** A product, whose specification is chosen on the way, or lines of the cart. */
export type Wish = { product: typeof shopInfo; lines?: undefined } | { lines: Id[]; product?: undefined }

/**
 * A whole checkout in one sheet, from choosing a variant to the payment. Who awaits it goes on when it is closed: the cart
 * may have changed by then.
 */
export async function quickOrder(wish: Wish) {
  if (!checkisLogin()) return undefined
  if (wish.lines && !wish.lines.length) return toast('请选择商品')
  return show(() => import('./quick-order-sheet.vue'), { wish })
}
