/** The courses of the demo world: who sees what of them, and how they are bought. */
import { courseRecord, courseStage } from '@/api/lesson'
import { isOpen, mayWatch } from '@/domain/course'
import { fen } from '@/domain/money'
import { KIND } from '@/domain/product'
import type { Member } from '~/accounts/members'
import { favourites } from '~/catalogue/favourites'
import { refuse } from '~/core'
import { bill, openBill } from '~/money/payments'
import { allOrders } from '~/orders/order'
import { findRow, perMember } from '~/rows'
import { table } from '~/seed'

const chapters = table('chapters', { ...courseStage, course: 0 })
export const courses = table('courses', { ...courseRecord, cate: 0, who: '', about: '' }).map(
  ({ cate: cid, who: title, about: introduction, ...course }) => ({
    ...course,
    cid,
    character_ar: title ? { title, introduction } : null,
  }),
)
type Course = (typeof courses)[number]

/** As lists show it. */
export const row = (course: Course) => ({ ...course, video: '', content: '' })

// ---- who sees what

const isBought = (me: Member, course: Course) =>
  allOrders().some(
    ({ uid, kind, status, lines }) =>
      uid === me.id && kind === KIND.course && status === '已完成' && lines[0]?.pid === course.id,
  )
const isPaid = (me: Member | undefined, course: Course) => ({ ...course, is_pay: Number(!!me && isBought(me, course)) })

/** Films and texts are told only to those who may see them. */
export function courseFor(me: Member | undefined, id: string) {
  const course = isPaid(me, findRow(courses, id))
  return { ...course, video: isOpen(course) ? course.video : '', is_collect: collected.has(me, course.id) }
}
export function chaptersFor(me: Member | undefined, id: string) {
  const course = isPaid(me, findRow(courses, id))
  return chapters
    .filter((chapter) => chapter.course === course.id)
    .map((chapter) => ({
      ...chapter,
      is_text: chapter.video ? 1 : 0,
      ...(!mayWatch(course, chapter) && { video: '', content: '' }),
    }))
}

// ---- what somebody does with them

export const collected = favourites(() => [])

const liked = perMember(() => new Set<Course>())
export function like(me: Member, id: string) {
  const course = findRow(courses, id)
  if (!liked(me).has(course)) course.likes++
  liked(me).add(course)
  return course.likes
}

/** Answers the order that pays for it. */
export function buy(me: Member, id: string) {
  const course = findRow(courses, id)
  if (course.is_free !== 1) refuse('该课程免费，直接学习即可')
  if (isBought(me, course)) refuse('您已购买该课程')
  const { id: pid, title, piclink, price } = course
  const kind = KIND.course
  const lines = [{ pid, types: kind, title, piclink, price: fen(price), number: 1 }]
  return openBill(me, title, kind) ?? bill(me, title, price, () => void course.hit++, { kind, lines })
}
