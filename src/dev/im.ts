import { ensureImReady } from '@/common/chat/im'
import { say as send } from '@/common/chat/sending'
import { store } from '@/store'

export { ensureImReady }
export const say = (conversationID: string, text: string) => send(conversationID, { type: 'text', payload: { text } })
/** What the list of conversations says of one. */
export const lastIn = (conversationID: string) =>
  store.im.conversationList.find((one) => one.conversationID === conversationID)?.lastMessage?.messageForShow
/** What the messages tab is to count. */
export const unread = () =>
  store.im.conversationList.reduce((sum, { unreadCount }) => sum + unreadCount, store.userInfo.is_view)
