import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/platoon/detail': { id: Id }
  }
}

/** Opens the page with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/sub/platoon/detail': { id: 12270 },
}
