import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/lottery/nine_lootery': { id: Id }
    /** 1: opens with what was won. */
    '/pages/sub/lottery/nine_record': { status?: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/sub/lottery/nine_lootery': { id: 1 },
  '/pages/sub/lottery/nine_record': { status: 1 },
}
