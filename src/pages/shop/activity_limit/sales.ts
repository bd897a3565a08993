import { getProduct } from '@/api/product'
import type { Paging } from '@/api/request'
import { activityItem, flashOffer, type limitActivity } from '@/domain/promotion'
import { shaped } from '@/domain/record'
import { usePage } from '@/engine'

export type Sale = ReturnType<typeof withEnds>[number]

/** Sales with the moments at which they begin or end, in milliseconds: what counts down may be drawn much later. */
export const withEnds = (sales: (typeof limitActivity)[]) =>
  sales.map((sale) => {
    const offer = flashOffer(sale)
    return { ...sale, offer, came: Date.now(), ends: Date.now() + offer.seconds * 1000 }
  })

export const loadSales = (page: Partial<Paging>) => getProduct.getActivityLimitList(page)

/** A sale as its card takes it. */
export const rowOf = ({ id, types, is_notice, product, offer, came }: Sale) => ({
  ...shaped(product, activityItem),
  time_id: product.time_id || id,
  limit_types: types,
  limit_is_notice: is_notice,
  limit_price: offer.price,
  limit_time: offer.seconds,
  came,
})

const PAUSE = 5000
/** For what is due when a count-down ends: a server whose clock is behind is not asked without a pause. */
export function useSpaced(run: () => unknown) {
  const page = usePage()
  let next = 0
  let stop = () => {}
  return () => {
    stop()
    const ring = () => {
      next = Date.now() + PAUSE
      void run()
    }
    stop = page.timer(ring, Math.max(next - Date.now(), 0), false)
  }
}
