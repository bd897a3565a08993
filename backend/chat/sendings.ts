/** One message to many friends: what the server remembers of it. */
import type { imSendingRecord } from '@/api/chat'
import { fromArchive } from '@/common/chat/cards'
import { fromJson, parts } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { add, newId, perMember } from '~/rows'
import { table } from '~/seed'
import { friendsOf } from './friends'

const past = table('sendings', { uid: 0, hours_ago: 0, friends: '', types: 0, val: '' })

/** The latest first. */
export const sendingsOf = perMember((me): (typeof imSendingRecord)[] =>
  past
    .filter(({ uid }) => uid === me.id)
    .map(({ hours_ago, friends, types, val }) => {
      const receivers = friendsOf(me)
        .filter((friend) => parts(friends).includes(friend.im))
        .map(({ im, remark, nickname }) => ({ im, nickname: remark || nickname }))
      const im = JSON.stringify(receivers)
      return { id: newId(), im, val, types, created_time: now() - hours_ago * HOUR }
    }),
)

export function rememberSending(me: Member, { im, val, types }: { im: string; val: string; types: string }) {
  const receivers = fromJson(im, [{ im: '' }])
  if (!receivers.length || !receivers.every((one) => one.im)) refuse('群发朋友不能为空')
  if (!fromArchive(Number(types), val)) refuse('不支持的消息类型')
  add(sendingsOf(me), { id: 0, im, val, types: Number(types), created_time: now() })
}
