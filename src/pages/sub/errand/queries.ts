import type { userAddress } from '@/api/user'
import type { Id } from '@/domain/record'

/** One end of an errand was picked: the first (`types` 1) or the second. */
type End = typeof userAddress & { types: number }

declare module '@/engine' {
  interface Queries {
    /** `iden`: the event that answers. */
    '/pages/sub/errand/errand_address': { types?: 1 | 2; iden?: 'indexReturnData' | 'confirmReturnData' }
    /** What has been remarked so far. */
    '/pages/sub/errand/errand_editnotes': { text?: string }
    '/pages/sub/errand/errand_cancel': { id: Id }
  }
  interface Events {
    indexReturnData: End
    confirmReturnData: End
    remarkReturnData: string
    /** What was prepared is an order now. */
    errandOrdered: undefined
  }
}
