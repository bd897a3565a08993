import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** Whose micro-shop it is. */
    '/pages/sub/store/store_page': { mid: Id }
    /** What has just been put into the micro-shop. */
    '/pages/sub/store/store_success': { id: Id }
    /** "video": one product is chosen for a short video. */
    '/pages/sub/store/store_grounding': { type?: 'video' }
  }
}

export const samples: Samples = {
  '/pages/sub/store/store_page': { mid: 4 },
  '/pages/sub/store/store_success': { id: 2145 },
  '/pages/sub/store/store_grounding': { type: 'video' },
}
