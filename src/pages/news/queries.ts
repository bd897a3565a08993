import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `cate_id`: only this category, without tabs. */
    '/pages/news/newslist/newslist': { cate_id?: Id }
    '/pages/news/newsdetail/newsdetail': { id: Id; tshare?: string }
    '/pages/news/newsinfo/newsinfo': { id: Id; tshare?: string }
    /** `back` 1: without a bar, as in the shell's own prompts. */
    '/pages/news/protocol/protocol': { id: Id; back?: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/news/newsdetail/newsdetail': { id: 1 },
  '/pages/news/newsinfo/newsinfo': { id: 2 },
  '/pages/news/protocol/protocol': { id: 1 },
}
