import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `coupon_share`: who gives it. */
    '/pages/made/coupon_detail/coupon_detail': { id: Id; coupon_share?: string; tshare?: string }
    '/pages/made/owner_share/owner_share': { id: Id }
    /** A code packs the same into `scene` or `q`; `tid` is a number that staff put into their links. */
    '/pages/made/staff_share/staff_share': SharedBy
    '/pages/made/staff_share/qr': SharedBy
  }
}
interface SharedBy {
  id?: Id
  tshare?: string
  tid?: Id
  scene?: string
  q?: string
}

export const samples: Samples = {
  '/pages/made/owner_share/owner_share': { id: 2 },
}
