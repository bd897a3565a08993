import type { Id } from '@/domain/record'

declare module '@/engine' {
  interface Queries {
    /** `mid`: the micro-shop through which the shopper came. `scene`: a scanned code, which holds the id. */
    '/pages/shop/shopdetail/shopdetail': { id?: Id; mid?: Id; tshare?: string; scene?: string }
    '/pages/shop/shopevaluate/shopevaluate': { id: Id }
  }
}
