import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/trends/trends_detail': { id: Id }
    /** `uid`: only the circle of this user, who is called `uid_cn`. */
    '/pages/sub/trends/trends_list': { uid?: Id; uid_cn?: string }
    /** `types` 1: posts of the circle, else of the categories. */
    '/pages/sub/trends/trends_my': { types?: 1 }
    /** `id`: a post to be changed. */
    '/pages/sub/trends/trends_add': { id?: Id }
    '/pages/sub/trends/trends_add2': { id?: Id }
    /** `types` 1: only comments, 2: said to be of likes. */
    '/pages/sub/trends/trends_comment': { types?: 1 | 2 }
    '/pages/sub/trends/trends_follow': { types?: 2 }
    /** `id`: a user. */
    '/pages/sub/trends/trends_personal': { id: Id }
    /** `id`: a post. */
    '/pages/sub/trends/trends_report': { id: Id }
  }
}

export const samples: Samples = {
  '/pages/sub/trends/trends_detail': { id: 4 },
  '/pages/sub/trends/trends_personal': { id: 27 },
  '/pages/sub/trends/trends_report': { id: 4 },
}
