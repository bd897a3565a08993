import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/theme/theme': { iden: string }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/sub/theme/theme': { iden: 'weekend' },
}
