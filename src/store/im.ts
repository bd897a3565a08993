import type { Conversation, Member, Message } from '@/platform/messaging'

/** A friend, with the mute flag of the user's own side. */
export const friend = { id: 0, im: '', avatar: '', username: '', nickname: '', remark: '', is_disturb: 0 }

/** Everything the app knows about messaging between pages. */
export const im = {
  conversationList: [] as Conversation[],
  /** The open conversation. */
  conversationProfile: {} as Partial<Conversation>,
  conversationMessageList: [] as (Message & { lastShowTimeStamp?: number })[],
  buddyList: [] as (typeof friend)[],
  groupList: [] as { im: string; remark: string; is_disturb: number }[],
  addBuddyList: [] as { types: number; uid: number }[],
  addBuddyNumber: 0,
  /** Pinned conversations: ids without their type prefix. */
  topList: [] as string[],
  nowRedStatus: [] as { oid: string; status: number }[],
  allConfigInfo: {} as Record<string, string>,
  isSdkReady: false,
  liveMessageList: [] as unknown[],
  livePresentList: [] as unknown[],
  currentMemberList: [] as Member[],
  productShareInfo: {} as { id?: number; title?: string; piclink?: string; price?: string; market_price?: string },
  marketShareInfo: {} as { id?: number; title?: string; piclink?: string; price?: string; cate?: string },
  postShareInfo: {} as Record<string, string>,
}
