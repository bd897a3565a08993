import { getCollege } from '@/api/college'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { attempt, attemptsOf, collect, collectionOf, courseFor, coursesFor, examine, examOf, scoreAt } from './college'

export default answers(getCollege, {
  getCollegeList: (page, { user }) => stored(paged(coursesFor(user), page)),
  getCollegeInfo: ({ id }, { user }) => stored(courseFor(user, id)),
  confirmCollectCollege: ({ id }, { me }) => collect(me, id, true),
  cancelCollectCollege: ({ id }, { me }) => collect(me, id, false),
  getMyCollectCollege: (page, { me }) => stored(paged(collectionOf(me), page)),

  getCollectQuestion: ({ id }, { me }) => stored(me && examOf(id)),
  submitCollectQuestion: ({ id, ...sheet }, { me }) => examine(me, id, sheet),
  getCollectScore1: ({ id }, { me }) => stored(attempt(me, id)),
  getCollectScore2: ({ id }, { me }) => stored(scoreAt(me, id)),
  getExamRecords: (page, { me }) => {
    const { lists, ...counts } = attemptsOf(me)
    return stored({ ...counts, lists: paged(lists, page) })
  },
})
