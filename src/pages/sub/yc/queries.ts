import type { Id } from '@/domain/record'

declare module '@/engine' {
  interface Queries {
    /** `types` 2: what the user has ordered; else what others have ordered of them. `status`: the tab that stands open. */
    '/pages/sub/yc/yc_order': { types?: Id; status?: Id }
  }
}
