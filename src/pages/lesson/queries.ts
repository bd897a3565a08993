import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `id`: a category; whatever else is given goes to the server, too. */
    '/pages/lesson/lessoncate/lessoncate': { id: Id; tshare?: string }
    '/pages/lesson/lessonsearch/lessonsearch': { tshare?: string }
    '/pages/lesson/lessoninfo/lessoninfo': { id: Id; tshare?: string }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/lesson/lessoncate/lessoncate': { id: 4 },
  '/pages/lesson/lessoninfo/lessoninfo': { id: 1 },
}
