import { reactive } from 'vue'
import { getChat } from '@/api/chat'
import { ahead, show } from '@/common'
import type { Said } from '@/components/comments/said'
import { perPage } from '@/engine'

/** A comment that is answered. */
export type Answered = Pick<Said, 'id' | 'nickname' | 'username'>
const sheet = ahead(() => import('@/components/form/comment-sheet.vue'))

/** Asks for an answer and sends it; true once it was sent. What was typed before is there when it is asked for again. */
export const useAnswering = perPage(() => {
  const drafts: Record<string, { text: string }> = reactive({})
  return (post: number, to?: Answered, max?: number) => {
    const key = `${post}/${to?.id ?? ''}`
    drafts[key] ??= { text: '' }
    return show(sheet, {
      draft: drafts[key],
      max,
      placeholder: to ? `回复${to.nickname || to.username}` : '爱评论的人运气都不差~',
      send: (reply_info) => getChat.replyCircleList({ id: post, reply_info, pid: to?.id }),
    })
  }
})
