import { getChat } from '@/api/chat'
import { same } from '@/domain/record'
import { type Conversation, type Member, type Message, messaging, SYSTEM } from '@/platform/messaging'
import { liveNotice, type Shown } from './im'
import { setNoticeNum } from './notices'
import { $uStore, store } from './state'

/** Seconds of silence after which the next message shows its time: while chatting, and in older pages. */
const SILENCE = 50
const OLD_SILENCE = 300
/** Gift banners that fit on the screen, and how long each stands. */
const BANNERS = 4
const BANNER_TIME = 5000

const ALL = { page: 1, page_size: 999 }

export const changeImSdkReady = (ready: boolean) => $uStore('im.isSdkReady', ready)

export function updateConversationList(all: Conversation[]) {
  const conversations = all.filter(({ type }) => type !== SYSTEM)
  $uStore('im.conversationList', conversations)
  setNoticeNum(conversations.reduce((sum, { unreadCount }) => sum + unreadCount, 0))
}

// what was open when the app was last left is known, but nobody sees it: its new messages stay unread
const before = store.im.conversationProfile
const openConversation = () =>
  store.im.conversationProfile === before ? undefined : store.im.conversationProfile.conversationID

const timed = (message: Message): Shown => ({ ...message, lastShowTimeStamp: message.time })

/** Adds what belongs to the open conversation: a message that the user sent, or a list of those that arrived. */
export function pushCurrentMessageList(messages: Message | Message[]) {
  const open = openConversation()
  if (!open) return
  const shown = store.im.conversationMessageList
  const last = shown.at(-1)
  const afterSilence = ({ time }: Message) => !!last && time - last.time >= SILENCE
  const added = [messages]
    .flat()
    .filter(({ conversationID }) => conversationID === open)
    .map((message, i) => {
      const first = Array.isArray(messages) ? i === 0 : !last
      return first || afterSilence(message) ? timed(message) : message
    })
  $uStore('im.conversationMessageList', [...shown, ...added])
  if (shown.length + added.length) setTimeout(() => messaging()?.setMessageRead(open).catch(() => {}))
}

/** Puts a page of older messages in front. */
export function connectConversationMessageList(page: Message[]) {
  const older = page.map((message, i) => {
    const previous = page[i - 1]
    return !previous || message.time - previous.time >= OLD_SILENCE ? timed(message) : message
  })
  $uStore('im.conversationMessageList', [...older, ...store.im.conversationMessageList])
}

export function resetNowConversation() {
  $uStore('im.conversationProfile', {})
  $uStore('im.conversationMessageList', [])
}

export const pushLiveMessage = (messages: Message | Message[]) =>
  $uStore('im.liveMessageList', store.im.liveMessageList.concat(messages))

/** Shows gifts as banners for a while; the oldest makes room. */
export function pushLivePresent(gifts: Message | Message[]) {
  for (const gift of [gifts].flat()) {
    const shown = store.im.livePresentList
    if (shown.some(({ ID }) => ID === gift.ID)) continue
    $uStore('im.livePresentList', [...shown, gift].slice(-BANNERS))
    setTimeout(() => {
      const left = store.im.livePresentList.filter(({ ID }) => ID !== gift.ID)
      $uStore('im.livePresentList', left)
    }, BANNER_TIME)
  }
}

/** A new live room starts with the platform's notice. */
export function clearLiveMessage() {
  $uStore('im.liveMessageList', [liveNotice])
  $uStore('im.livePresentList', [])
}

export const updateCurrentMemberList = (members: Member[]) =>
  $uStore('im.currentMemberList', [...store.im.currentMemberList, ...members])

/** Tells the messaging service how the user is called and looks; `gender` is the user's `sex`. */
export function updateUserInfo({ gender, avatar, nickname }: { gender: number; avatar: string; nickname: string }) {
  const profile = { gender: ({ 1: 'male', 2: 'female' } as const)[gender] ?? 'unknown', avatar, nick: nickname }
  messaging()?.updateMyProfile(profile).catch(() => {})
}

/** Leaves nothing of the signed-in account, on the phone neither. Pinned chats stay for the user's return. */
export function clearAll() {
  resetNowConversation()
  clearLiveMessage()
  ...
}
