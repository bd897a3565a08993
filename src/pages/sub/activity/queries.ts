import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/activity/activity_detail': { id: Id }
    /** `time`: the chosen date, in Unix seconds. */
    '/pages/sub/activity/activity_form': { id: Id; time: Id }
  }
}

/** A sign-up needs a date that is still to come, so that page has no sample of its own. */
export const samples: Samples = { '/pages/sub/activity/activity_detail': { id: 3 } }
