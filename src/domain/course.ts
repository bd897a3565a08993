/** `is_pay` 1: bought. `is_free` 1, odd as the name is: it costs something. */
interface Course {
  is_pay: number
  is_free: number
}

/** Whether somebody may see all of a course: it is bought, or costs nothing. */
export const isOpen = ({ is_pay, is_free }: Course) => is_pay === 1 || is_free !== 1
/** Of the others some chapters are open to everybody. */
export const mayWatch = (course: Course, chapter: Pick<Course, 'is_free'>) => isOpen(course) || chapter.is_free !== 1
