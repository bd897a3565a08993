import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** The client, and what the page says of them: it asks for the notes alone. */
    '/pages/sub/crm/follow_info': {
      id: Id
      tel?: string
      nickname?: string
      created_time?: Id
      ly_nickname?: string
      staff_time?: Id
    }
    /** The client. */
    '/pages/sub/crm/footprint': { id: Id }
  }
}
/** Only for pages that show nothing without; what belongs to somebody is of the demo world's second member. */
export const samples: Samples = {
  '/pages/sub/crm/follow_info': {
    id: 3,
    tel: '15400000003',
    nickname: '橹声街老陈',
    created_time: 1_740_000_000,
    ly_nickname: '岳长河',
    staff_time: 1_790_000_000,
  },
  '/pages/sub/crm/footprint': { id: 3 },
}
