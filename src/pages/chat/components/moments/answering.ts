import { getChat } from '@/api/chat'
import { useCommenting } from '@/components/comments/commenting'
import type { Said } from '@/components/comments/said'
import { publicName } from '@/domain/person'

/** A comment that is answered. */
export type Answered = Pick<Said, 'id' | 'nickname' | 'username'>

/** Asks for an answer and sends it; true once it was sent. */
export function useAnswering() {
  const ask = useCommenting()
  return (post: number, to?: Answered, max?: number) =>
    ask(post, to?.id, {
      max,
      placeholder: to ? `回复${publicName(to)}` : '爱评论的人运气都不差~',
      send: (reply_info) => getChat.replyCircleList({ id: post, reply_info, pid: to?.id }),
    })
}
