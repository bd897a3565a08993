/** The instant-messaging service, as far as the app uses it. */
import { $configInfo } from '@/config'

/** What can be said, by kind. */
export const payloads = {
  text: { text: '' },
  /** The sizes of one picture. */
  image: { imageInfoArray: [{ imageUrl: '', url: '', width: 0, height: 0 }] },
  audio: { url: '' },
  video: { videoUrl: '' },
  /** `data` names a kind of the app's own, `extension` is the JSON text of its fields. */
  custom: { data: '', description: '', extension: '' },
}
type Kind = keyof typeof payloads
export type Content = { [K in Kind]: { type: K; payload: (typeof payloads)[K] } }[Kind]

export type Said = Content & {
  isRevoked: boolean
  /** The service's own summary. */
  messageForShow: string
}

export type Message = Said & {
  ID: string
  conversationID: string
  /** Accounts of the sender and of the receiver, which may be a group. */
  from: string
  to: string
  flow: 'in' | 'out'
  /** Unix seconds. */
  time: number
  /** The sender's name and picture. */
  nick: string
  avatar: string
}

export interface Member {
  userID: string
  nick: string
  avatar: string
}

/** The notices of the service itself come as a conversation, too. */
export const SYSTEM = '@TIM#SYSTEM'

export interface Conversation {
  /** The type followed by the other account or by the group's id. */
  conversationID: string
  type: 'C2C' | 'GROUP' | typeof SYSTEM
  unreadCount: number
  /** `lastTime` in Unix seconds. Missing as long as nothing has been said. */
  lastMessage?: Said & { lastTime: number }
  userProfile?: Member
  groupProfile?: { groupID: string; name: string; avatar: string; muteAllMembers: boolean }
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
  messageReceived(messages: Message[]): void
  /** The newest conversation first. */
  conversationListUpdated(conversations: Conversation[]): void
}

/** What a signed-in account can do. A refusal is an error with a message for the user. */
export interface MessagingService {
  getConversationList(): Promise<Conversation[]>
  setMessageRead(conversationID: string): Promise<void>
  updateMyProfile(profile: Profile): Promise<void>
  getGroupMemberList(groupID: string, offset: number, count: number): Promise<Member[]>
  sendMessage(conversationID: string, content: Content): Promise<Message>
}

export interface MessagingClient extends MessagingService {
  /** Ends when the client is ready, or with an error after some seconds. Takes the place of the account before. */
  login(userID: string, userSig: string): Promise<void>
  /** Nothing is heard of the account from now on. */
  logout(): void
}

let client: MessagingClient | undefined

/** The client that runs; none before the first sign-in. */
export const messaging = () => client

/** Starts the client, once for the app's whole run; only now its code is loaded. */
export async function startMessaging(events: MessagingEvents): Promise<MessagingClient> {
  const { connectMessaging } = await import('./messaging-socket')
  const address = new URL(`${$configInfo.production.baseUrl}/im`, location.href).href.replace(/^http/, 'ws')
  client ??= connectMessaging(address, events)
  return client
}
