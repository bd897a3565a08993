import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** Who has looked, and whose chat is open. */
    '/pages/qw/index/radar_info': { id: Id; userId?: string }
    /** Only answers of one kind: 1 texts, 2 pictures, 3 files, 4 videos. */
    '/pages/qw/speech/speech': { types?: string }
    '/pages/qw/speech_detail/speech_detail': { id: Id }
    '/pages/qw/knowledge_detail/knowledge_detail': { id: Id }
    '/pages/qw/knowledge_exam/knowledge_exam': { id: Id }
    /** The gift, and the account of whoever has shared the page. */
    '/pages/qw/coupon_detail/coupon_detail': { id: Id; coupon_share?: string }
  }
}
/** Only for pages that show nothing without; what belongs to somebody is of the demo world's second member. */
export const samples: Samples = {
  '/pages/qw/index/radar_info': { id: 47 },
  '/pages/qw/speech_detail/speech_detail': { id: 13 },
  '/pages/qw/knowledge_detail/knowledge_detail': { id: 1 },
  '/pages/qw/knowledge_exam/knowledge_exam': { id: 1 },
  '/pages/qw/coupon_detail/coupon_detail': { id: 183_920_457_716_035 },
}
