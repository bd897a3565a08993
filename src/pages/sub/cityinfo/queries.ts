import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `cate`: only what lies in this category, or below it. */
    '/pages/sub/cityinfo/list': { cate?: Id }
    '/pages/sub/cityinfo/detail': { id: Id }
    '/pages/sub/cityinfo/comment': { id: Id }
    /** `cid`: the category, which is called `title`; `id`: a classified to be changed. */
    '/pages/sub/cityinfo/form': { cid: Id; title?: string; id?: Id }
  }
}

export const samples: Samples = {
  '/pages/sub/cityinfo/detail': { id: 4 },
  '/pages/sub/cityinfo/comment': { id: 4 },
  '/pages/sub/cityinfo/form': { cid: 11, title: '整租' },
}
