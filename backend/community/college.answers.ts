import { getCollege } from '@/api/college'
import { answers } from '~/core'
import { stored } from '~/wire'
import { kept } from './kept'

const courses = kept('course')

export default answers(getCollege, {
  getMyCollectCollege: (page, { me }) =>
    stored(
      courses
        .page(me, page)
        .map(({ id: did, title, piclink, created_time }) => ({ did, title, piclink, created_time })),
    ),
  cancelCollectCollege: ({ id }, { me }) => courses.cancel(me, id),
})
