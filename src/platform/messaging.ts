/** The instant-messaging service, as far as the app uses it. */

export type ConversationType = 'C2C' | 'GROUP' | '@TIM#SYSTEM'

export interface Message {
  ID: string
  conversationID: string
  /** Account of the sender. */
  from: string
  /** Account of the receiver, or the group's id. */
  to: string
  flow: 'in' | 'out'
  /** Unix seconds. */
  time: number
  type: 'text' | 'image' | 'video' | 'audio' | 'custom'
  payload: Payload
  nick: string
  avatar: string
  isRevoked: boolean
}

/** Fields by kind: `text`; `imageInfoArray`; `data`, `description` and `extension` of a custom message. */
export interface Payload {
  text?: string
  imageInfoArray?: { imageUrl: string; url: string; width: number; height: number }[]
  data?: string
  description?: string
  extension?: string
}

export interface Conversation {
  conversationID: string
  type: ConversationType
  unreadCount: number
  lastMessage: Message
  userProfile?: { userID: string; nick: string; avatar: string }
  groupProfile?: { groupID: string; name: string; avatar: string; muteAllMembers: boolean }
}

export interface Member {
  userID: string
  nick: string
  avatar: string
}

export interface MessagingEvents {
  ready(): void
  notReady(): void
  kickedOut(): void
  messageReceived(messages: Message[]): void
  conversationListUpdated(conversations: Conversation[]): void
}

export interface MessagingClient {
  on<K extends keyof MessagingEvents>(event: K, run: MessagingEvents[K]): void
  /** Rejects with a text when the service refuses. */
  login(userID: string, userSig: string): Promise<void>
  logout(): Promise<void>
  getConversationList(): Promise<Conversation[]>
  setMessageRead(conversationID: string): Promise<void>
  updateMyProfile(profile: { gender: 'male' | 'female' | 'unknown'; avatar: string; nick: string }): Promise<void>
  getGroupMemberList(groupID: string, offset: number, count: number): Promise<Member[]>
  sendMessage(to: { userID: string } | { groupID: string }, type: Message['type'], payload: Payload): Promise<Message>
}
