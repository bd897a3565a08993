/** The instant-messaging service, as far as the app uses it. */
import { $configInfo } from '@/config'

/** What can be said, by kind. */
export const payloads = {
  text: { text: '' },
  /** The sizes of one picture. */
  image: { imageInfoArray: [{ imageUrl: '', url: '', width: 0, height: 0 }] },
  /** `second`: how long it is. */
  audio: { url: '', second: 0 },
  /** `thumbUrl`: a still, with its size. */
  video: { videoUrl: '', thumbUrl: '', snapshotWidth: 0, snapshotHeight: 0, videoSecond: 0 },
  /** `data` names a kind of the app's own, `extension` is the JSON text of its fields. */
  custom: { data: '', description: '', extension: '' },
}
type Kind = keyof typeof payloads
export type Content = { [K in Kind]: { type: K; payload: (typeof payloads)[K] } }[Kind]

export type Said = Content & {
  /** Then nothing is left of its content. */
  isRevoked: boolean
  /** The service's own summary. */
  messageForShow: string
}

export type Message = Said & {
  /** Chosen by whoever sends it: the same one sent again is the same message. */
  ID: string
  conversationID: string
  /** Accounts of the sender and of the receiver, which may be a group. */
  from: string
  to: string
  /** Empty for what others have said and only the archive remembers. */
  flow: 'in' | 'out' | ''
  /** Unix seconds. */
  time: number
  /** The sender's name and picture. */
  nick: string
  avatar: string
  /** Its place in the conversation, counted from 1, and a number that tells it from others there. */
  sequence: number
  random: number
  /** Who is mentioned. */
  atUserList: string[]
  /** Whether the other person has seen it; in a group nobody knows. */
  isPeerRead?: boolean
}

/** Mentions everybody in a group. */
export const EVERYBODY = 'all'

export type Role = 'Owner' | 'Admin' | 'Member'

export interface Member {
  userID: string
  nick: string
  avatar: string
}
export interface GroupMember extends Member {
  role: Role
}

/** The notices of the service itself come as a conversation, too. */
export const SYSTEM = '@TIM#SYSTEM'

export interface Conversation {
  /** The type followed by the other account or by the group's id. */
  conversationID: string
  type: 'C2C' | 'GROUP' | typeof SYSTEM
  unreadCount: number
  /** The unread messages of a group that mention the account. */
  groupAtInfoList?: { messageSequence: number }[]
  /** `lastTime` in Unix seconds; who said it, by account and name. Missing as long as nothing has been said. */
  lastMessage?: Said & { lastTime: number; from: string; nick: string }
  userProfile?: Member
  groupProfile?: {
    groupID: string
    name: string
    avatar: string
    muteAllMembers: boolean
    /** What the account may do there. */
    selfInfo: { role: Role }
  }
}

export interface Profile {
  gender: 'male' | 'female' | 'unknown'
  avatar: string
  nick: string
}

/** What the client tells the app. */
export interface MessagingEvents {
  /** Messages can be sent and arrive: after signing in, and after every interruption. */
  ready(): void
  notReady(): void
  /** Also what the account has sent from another phone. */
  messageReceived(messages: Message[]): void
  /** They have been revoked or changed. */
  messageModified(messages: Message[]): void
  /** The other person has seen everything up to this place. */
  messageRead(conversationID: string, sequence: number): void
  /** The newest conversation first. */
  conversationListUpdated(conversations: Conversation[]): void
}

/** Something to say. */
export interface Letter {
  ID: string
  content: Content
  atUserList?: string[]
}
/** Part of a conversation, the oldest first. The cursor asks for what was said before; none when nothing was. */
export interface History {
  messages: Message[]
  cursor: string
}

/** What a signed-in account can do. A refusal is an error with a message for the user. */
export interface MessagingService {
  getConversationList(): Promise<Conversation[]>
  getConversationProfile(conversationID: string): Promise<Conversation>
  /**
   * With all that was said, for this account alone. `keep`: it only leaves the list, until something new is said there.
   */
  deleteConversation(conversationID: string, keep?: boolean): Promise<void>
  setMessageRead(conversationID: string): Promise<void>
  getMessageList(conversationID: string, cursor?: string): Promise<History>
  sendMessage(conversationID: string, letter: Letter): Promise<Message>
  revokeMessage(conversationID: string, ID: string): Promise<Message>
  /** Gives a card another state, as far as its kind has any. */
  modifyMessage(conversationID: string, ID: string, description: string): Promise<Message>
  updateMyProfile(profile: Profile): Promise<void>
  updateGroupProfile(groupID: string, change: { muteAllMembers?: boolean; avatar?: string }): Promise<void>
  /**
   * Live rooms are groups that keep nothing: from now on what is said there arrives, until one leaves or the line breaks. Speaking
   * and asking for the others goes as in any group.
   */
  joinRoom(groupID: string): Promise<void>
  leaveRoom(groupID: string): Promise<void>
  getGroupMemberList(groupID: string, offset: number, count: number): Promise<GroupMember[]>
  setGroupMemberRole(groupID: string, userID: string, role: 'Admin' | 'Member'): Promise<void>
}

export interface MessagingClient extends MessagingService {
  /**
   * Ends when the client is ready, or with an error after some seconds; `ready` tells when a lost connection is back all the
   * same. Takes the place of the account before.
   */
  login(userID: string, userSig: string): Promise<void>
  /** Nothing is heard of the account from now on. */
  logout(): void
  /** Stores a picture, a sound or a video, and gives its address. `told` hears which share has been sent. */
  upload(file: Blob, told?: (share: number) => void): Promise<string>
}

let client: MessagingClient | undefined

/** The client that runs; none before the first sign-in. */
export const messaging = () => client

/** The same where nothing goes without it: fails with what the user is told. */
export function connected() {
  if (!client) throw new Error('聊天服务未连接，请稍后重试')
  return client
}

/** Starts the client, once for the app's whole run; only now its code is loaded. */
export async function startMessaging(events: MessagingEvents): Promise<MessagingClient> {
  const { connectMessaging } = await import('./messaging-socket')
  const address = new URL(`${$configInfo.production.baseUrl}/im`, location.href).href
  client ??= connectMessaging(address, events)
  return client
}
