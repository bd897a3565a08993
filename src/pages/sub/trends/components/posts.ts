import { getTrends, type trendsDetail } from '@/api/trends'
import { openRow, toggle } from '@/common'

export type Post = typeof trendsDetail

export const likePost = (post: Post) =>
  toggle({
    row: post,
    mark: 'is_like',
    count: 'like',
    send: (on) => getTrends[on ? 'submitTopicLike' : 'cancelTopicLike']({ id: post.id }),
    done: ['点赞成功', '取消点赞成功'],
  })

export const openPost = (post: Post) => openRow('/pages/sub/trends/trends_detail', post)
