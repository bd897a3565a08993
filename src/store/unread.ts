import { $uStore, store } from './state'
import { setTabBarNumber } from './tabbar'

/** Shows unread messages on their tab, together with the platform's unread notices, once the user record is there. */
export function setNoticeNum(messages: number) {
  setTimeout(() => {
    $uStore('noticeNum', messages + store.userInfo.is_view)
    setTabBarNumber(store.noticeNum, 'notice')
  }, 1000)
}

/** Counts the unread messages of all conversations. */
export const getNoticeNumber = () =>
  setNoticeNum(store.im.conversationList.reduce((sum, { unreadCount }) => sum + unreadCount, 0))
