import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `animation`: opens a form at once, to ask for a further visit (1) or to cancel the one that was asked for (2). */
    '/pages/sub/receiving/receiving_detail': { id: Id; animation?: Id }
    /** `types`: "user" is the buyer; else the worker gives up. */
    '/pages/sub/receiving/receiving_cancel': { id: Id; types?: 'user' | 'master' }
    /** With `cate_id` only those who give services of that kind. */
    '/pages/sub/receiving/receiving_masterlist': { cate_id?: Id }
    '/pages/sub/receiving/receiving_masterdetail': { id: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/sub/receiving/receiving_detail': { id: 12070 },
  '/pages/sub/receiving/receiving_cancel': { id: 10400 },
  '/pages/sub/receiving/receiving_masterdetail': { id: 2 },
}
