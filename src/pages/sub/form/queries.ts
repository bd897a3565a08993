import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/form/form': { id: Id }
    '/pages/sub/form/formlist': { id: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/sub/form/form': { id: 8 },
  '/pages/sub/form/formlist': { id: 8 },
}
