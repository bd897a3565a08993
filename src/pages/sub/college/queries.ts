import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    '/pages/sub/college/college_detail': { id: Id }
    /** `id`: the course; `time`: when it was begun, in milliseconds. */
    '/pages/sub/college/college_exam': { id: Id; time?: Id }
    /** An attempt, or the best one at the course `id`. */
    '/pages/sub/college/college_score': { exam_id?: Id; id?: Id }
  }
}

export const samples: Samples = {
  '/pages/sub/college/college_detail': { id: 1 },
  '/pages/sub/college/college_exam': { id: 1 },
  '/pages/sub/college/college_score': { id: 1 },
}
