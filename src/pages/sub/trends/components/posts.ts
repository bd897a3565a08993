import { getTrends, type trendsDetail } from '@/api/trends'
import { ahead, openRow, toggle } from '@/common'
import { same } from '@/domain/record'
import { store } from '@/store'

export type Post = typeof trendsDetail

// cleans what a post says: a text that comes after its page would push the pictures away
ahead(() => import('@/components/show/markup'))

export const likePost = (post: Post) =>
  toggle({
    row: post,
    mark: 'is_like',
    count: 'like',
    also(on) {
      const { id: uid, avatar, nickname, username } = store.userInfo
      const others = post.like_ar.filter((one) => !same(one.uid, uid))
      post.like_ar = on ? [...others, { uid, avatar, nickname, username }] : others
    },
    send: (on) => getTrends[on ? 'submitTopicLike' : 'cancelTopicLike']({ id: post.id }),
    done: ['点赞成功', '取消点赞成功'],
  })

export const openPost = (post: Post) => openRow('/pages/sub/trends/trends_detail', post)
