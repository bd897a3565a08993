import { type friendRequest, type groupRecord, transferOrder } from '@/api/chat'
import type { Content, Conversation, Member, Message } from '@/platform/messaging'

/** A friend, with the mute flag of the user's own side; `id` names the friendship, `uid` and `tid` are its two users. */
export const friend = {
  id: 0,
  im: '',
  avatar: '',
  username: '',
  nickname: '',
  remark: '',
  uid: 0,
  tid: 0,
  is_disturb: 0,
}

/** A message in an open chat. */
export type Shown = Message & {
  /** Only the first after a while shows its time. */
  lastShowTimeStamp?: number
  /** One that isn't sent yet. */
  status?: 'sending' | 'failed'
  /** The same with the files of this phone, to be shown instead: they are there at once. */
  local?: Content
}

/** Opens every live room. */
export const liveNotice = {
  userName: '系统通知',
  content:
    '平台倡导绿色直播环境，对直播内容24小时巡查，任何违法违规、色情暴力、抹黑低俗、低俗不良、行为将被封禁。传播正能量，从你我做起',
  cmd: 'say',
  msg_type: 'system',
}

/** Everything the app knows about messaging between pages; lists start empty. */
export const im = {
  conversationList: [] as Conversation[],
  /** The chat in front, or the last that was. */
  conversationProfile: {} as Partial<Conversation>,
  /** What was said there, the oldest first. */
  conversationMessageList: [] as Shown[],
  buddyList: [friend],
  groupList: [] as (typeof groupRecord)[],
  /** Who wants to be friends, and how many of them wait for the user's answer. */
  addBuddyList: [] as (typeof friendRequest)[],
  addBuddyNumber: 0,
  /** Pinned conversations: ids without their type prefix. */
  topList: [''],
  /** How the user's red packets and transfers stand. */
  nowRedStatus: [transferOrder],
  /** What members of group chats may do, by setting. */
  allConfigInfo: {} as Record<string, string>,
  isSdkReady: false,
  liveMessageList: [] as (Message | typeof liveNotice)[],
  /** Gift banners on the screen. */
  livePresentList: [] as Message[],
  /** The members of the live room's group, as far as they are loaded. */
  currentMemberList: [] as Member[],
  /** What a page offers to the next chat as a card: a product, a second-hand item, a job. */
  productShareInfo: {} as { id?: number; title?: string; piclink?: string; price?: string; market_price?: string },
  marketShareInfo: {} as { id?: number; title?: string; piclink?: string; price?: string; cate?: string },
  postShareInfo: {} as { id?: number; title?: string; [field: string]: unknown },
}
