import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /**
     * `id`: lines of the cart, joined by "@". `sid`: the merchant or institution that the order is for. `is_chain`:
     * takeaway, collected (1) or brought (2).
     */
    '/pages/order/orderconfirm/orderconfirm': { id: Id; sid?: Id; is_chain?: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/order/orderconfirm/orderconfirm': { id: 1 },
}
