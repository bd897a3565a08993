import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/supplier/delivery/delivery': { id: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/supplier/delivery/delivery': { id: 10580 },
}
