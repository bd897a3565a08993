import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `types`: which of the user's own, as in `components/lists`, else everybody's. `cate`: only of this category. */
    '/pages/sub/market/market_list': { types?: Id; cate?: string }
    '/pages/sub/market/market_detail': { id: Id }
    /** `id`: something that is offered already; `cate`: the category to begin with. */
    '/pages/sub/market/issue_market': { id?: Id; cate?: string }
    /** `id`: the order. */
    '/pages/sub/market/market_delivery': { id: Id }
  }
}

export const samples: Samples = {
  '/pages/sub/market/market_detail': { id: 6 },
  '/pages/sub/market/market_delivery': { id: 1 },
}
