import { getChat } from '@/api/chat'
import { answers } from '../core'

answers(getChat, {
  getNowRedStatus: () => [],
  getBuddyList: () => [],
  getGroupList: () => [],
  getFriendAddList: () => [],
  getConfigInfo: () => [],
})
