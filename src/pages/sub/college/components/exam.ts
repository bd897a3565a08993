import type { Id } from '@/domain/record'
import { push, type replace } from '@/engine'

/** Begins an exam: its time runs from the tap. */
export const beginExam = (id: Id, go: typeof push | typeof replace = push) =>
  go('/pages/sub/college/college_exam', { id, time: Date.now() })
