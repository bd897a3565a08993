/** The rows of the messages page. */
import { noticeKind } from '@/api/user'
import { tipOf } from '@/common/chat/cards'
import { getMessageForShow } from '@/common/chat/chat-texts'
import { ownAccount } from '@/common/chat/conversations'
import { $imSdk } from '@/common/chat/im'
import { $configInfo } from '@/config'
import { same } from '@/domain/record'
import { wxTime } from '@/domain/time'
import type { Conversation } from '@/platform/messaging'

type Kind = typeof noticeKind

/** These stand there before anything has been sent. */
const KINDS = ['注册通知', '订单消息', '审核通知', '资金变动'].map((title, i) => ({
  ...noticeKind,
  types: i + 1,
  title,
  piclink: $configInfo.noticePictures[i] ?? '',
}))

/** All kinds of notices in their fixed order, with what the server says of them; what it adds follows. */
export function kindsOf(sent: Kind[]): Kind[] {
  const find = ({ types }: Kind) => sent.find((one) => same(one.types, types))
  const added = sent.filter(({ types }) => !KINDS.some((kind) => same(kind.types, types)))
  return [...KINDS.map((kind) => find(kind) ?? kind), ...added]
}

/** What was said last; in a group by whom, unless it was the user. */
function lastWords({ type, lastMessage: last }: Conversation) {
  if (!last) return ''
  const text = getMessageForShow(last)
  if (type !== 'GROUP' || last.from === ownAccount() || tipOf(last)) return text
  const name = $imSdk.handleRemark(last.from, 'C2C') || last.nick
  return last.isRevoked ? name + text : `${name}：${text}`
}

/** A conversation in one row. People are called as the user has noted. `logo` is the platform's own, under which its customer service writes. */
export function chatOf(conversation: Conversation, logo: string) {
  const { conversationID, type, userProfile: person, groupProfile: group, lastMessage: last } = conversation
  const id = conversationID.replace(type, '')
  const isService = id.includes('admin')
  const { maleDefaultAvatar, groupDefaultAvatar, customerServiceAvatar } = $configInfo
  const usual = isService ? logo || customerServiceAvatar : maleDefaultAvatar
  return {
    conversationID,
    chat: { id, type: isService ? 'service' : type },
    name:
      (type === 'C2C' && $imSdk.handleRemark(id, type)) ||
      person?.nick ||
      person?.userID ||
      group?.name ||
      group?.groupID ||
      'IM通知',
    avatar: person?.avatar || (group && (group.avatar || groupDefaultAvatar)) || usual,
    text: lastWords(conversation),
    /** Money is waiting there. */
    warm: !!last && getMessageForShow(last) === '[红包来啦]',
    time: last?.lastTime ? wxTime(last.lastTime * 1000) : '',
    unread: conversation.unreadCount,
  }
}

/** Whether the words stand in its name, its id or what was said last, whatever their case. */
export const speaksOf = (words: string, { name, conversationID, text }: ReturnType<typeof chatOf>) =>
  [name, conversationID, text].some((one) => one.toLowerCase().includes(words.toLowerCase()))
