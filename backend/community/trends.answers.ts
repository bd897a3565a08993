import { getTrends } from '@/api/trends'
import { answers } from '~/core'
import { stored } from '~/wire'
import { kept } from './kept'

const posts = kept('post')

export default answers(getTrends, {
  getCollectTopic: (page, { me }) =>
    stored(
      posts
        .page(me, page)
        .map(({ id, title, content, piclink, created_time }) => ({ id, title, content, piclink, created_time })),
    ),
  cancelTopicCollect: ({ id }, { me }) => posts.cancel(me, id),
})
