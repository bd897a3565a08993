import { getLesson } from '@/api/lesson'
import { says } from '@/domain/search'
import { answers } from '~/core'
import { categories, entrance } from '~/pages/entrances'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { buy, chaptersFor, collected, courseFor, courses, like, row } from './courses'

export default answers(getLesson, {
  getPageIndex: ({ iden }, { user }) => entrance(iden, user),
  getLessonCateLists: () => stored(categories),
  getLessonLessonLists: ({ id, ...page }) =>
    stored(
      paged(
        courses.filter(({ cid }) => cid === Number(id)),
        page,
      ).map(row),
    ),
  getLessonXsLists: ({ title, ...page }) =>
    stored(
      paged(
        courses.filter((course) => says(title, course.title)),
        page,
      ).map(row),
    ),
  getLessonLessonCentent: ({ id }, { user }) => stored(courseFor(user, id)),
  getLessonLessonStageLists: ({ id }, { user }) => stored(chaptersFor(user, id)),
  getLessonCollect: ({ id }, { me }) => collected.toggle(me, findRow(courses, id).id),
  getLessonLessonLikes: ({ id }, { me }) => like(me, id),
  getOrderSaveLesson: ({ id }, { me }) => buy(me, id),
})
