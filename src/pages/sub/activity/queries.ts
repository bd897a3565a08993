import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/activity/activity_detail': { id: Id }
    /** `time`: the chosen date, in Unix seconds. */
    '/pages/sub/activity/activity_form': { id: Id; time: Id }
  }
}

/** In nine days, at two: one of its dates, also when the demo backend has been running for some days. */
const time = new Date().setHours(9 * 24 + 14, 0, 0, 0) / 1000

export const samples: Samples = {
  '/pages/sub/activity/activity_detail': { id: 3 },
  '/pages/sub/activity/activity_form': { id: 6, time },
}
