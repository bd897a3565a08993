import type { courseRecord, courseStage } from '@/api/lesson'

type Course = Pick<typeof courseRecord, 'is_pay' | 'is_free'>

/** Whether somebody may see all of a course: it is bought, or costs nothing. */
export const isOpen = ({ is_pay, is_free }: Course) => is_pay === 1 || is_free !== 1
/** Of the others some chapters are open to everybody. */
export const mayWatch = (course: Course, chapter: Pick<typeof courseStage, 'is_free'>) =>
  isOpen(course) || chapter.is_free !== 1
