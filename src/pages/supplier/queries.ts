import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/supplier/delivery/delivery': { id: Id }
    /** `id`: the return. */
    '/pages/supplier/returndetails/returndetails': { id: Id }
    '/pages/supplier/returnmail/returnmail': { id: Id }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/supplier/delivery/delivery': { id: 10580 },
  '/pages/supplier/returndetails/returndetails': { id: 12009 },
  '/pages/supplier/returnmail/returnmail': { id: 12009 },
}
