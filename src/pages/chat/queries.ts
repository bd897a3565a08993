import type { productCollectRow } from '@/api/product'
import type { orderInfo } from '@/domain/order'
import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'
import type { friend } from '@/store/im'

declare module '@/engine' {
  interface Events {
    /** A friend was chosen. */
    selectChatFriend: typeof friend
    /** A product that the user has kept, or an order, was chosen for a chat. */
    selectThing: { types: 'product'; data: typeof productCollectRow } | { types: 'order'; data: typeof orderInfo }
    /** The user has a new sticker, by its address. */
    stickerAdded: string
    /** Something about a friend or a group has changed. */
    refreshChatInfo: undefined
    /** A message has gone to many friends. */
    sentToMany: undefined
  }
  interface Queries {
    /**
     * `id`: the account or the group; `type`: "C2C", "GROUP" or "service"; `oid`: the id of an order that is sent at once.
     */
    '/pages/chat/chat_page/chat_page': { id: Id; type?: string; oid?: Id }
    '/pages/chat/chat_page/send_thing': { types: 'product' | 'order' }
    /** The account or the group (`type` "group") that the code is of. */
    '/pages/chat/wechat/ewm': { id: string; type?: string }
    /** `id`: the friend's account; `from`: where the card was opened, which a request to be friends tells. */
    '/pages/chat/wechat/usercard': { id: string; from?: string; type?: string }
    '/pages/chat/wechat/userdetail': { id: string }
    '/pages/chat/wechat/setremark': { id: string; type?: string }
    /** What is set for the chat with the account or the group (`type` "GROUP"). */
    '/pages/chat/wechat/chatinfo': { id: string; type?: string; from?: string }
    /** The account of somebody whom the user knows. */
    '/pages/chat/wechat/commongroup': { id: string }
    '/pages/chat/wechat/groupcard': { id: string; from?: string }
    /**
     * Friends for a new group (1), for the group `id` (2), one of them (3), or those for a message to many (4). `uid`: the
     * friendship that is chosen already.
     */
    '/pages/chat/wechat/choosefriend': { types: 1 | 2 | 3 | 4; uid?: Id; id?: string }
    /** Members of the group `id`: to put out (1), to hand it over to (2), to let in (3), to make admins (4), or to read. */
    '/pages/chat/wechat/groupmember': { id: string; types?: 1 | 2 | 3 | 4 }
    /** Friendships, joined by "@". */
    '/pages/chat/message_assistant/compose_message': { id: string }
    /** `id`: the account or the group that it is for. */
    '/pages/chat/wechat/sendred': { id: string; type?: string }
    '/pages/chat/wechat/transfer': { id: string; type?: string }
    /** Red packets and transfers by their numbers; `chat`: the conversation that hears what becomes of a transfer. */
    '/pages/chat/wechat/redinfo': { id: string }
    '/pages/chat/wechat/transferinfo': { id: string; chat?: string }
    '/pages/chat/wechat/payment': { money?: string }
    /** Whom to pay, by the user's id, and how much. */
    '/pages/chat/wechat/transaction': { id: Id; money?: string }
    /** `id`: the account whose moments are shown; `type`: only the user's own. Without them those of all friends. */
    '/pages/chat/circle/circle': { id?: string; type?: string }
    /** The friend's account. */
    '/pages/chat/circle/permissions': { id: string }
  }
}

export const samples: Samples = {
  '/pages/chat/chat_page/chat_page': { id: 'u21', type: 'C2C' },
  '/pages/chat/chat_page/send_thing': { types: 'order' },
  '/pages/chat/wechat/ewm': { id: 'u2' },
  '/pages/chat/wechat/usercard': { id: 'u21', from: 'buddy' },
  '/pages/chat/wechat/userdetail': { id: 'u21' },
  '/pages/chat/wechat/setremark': { id: 'u21', type: 'C2C' },
  '/pages/chat/wechat/chatinfo': { id: 'g3', type: 'GROUP' },
  '/pages/chat/wechat/commongroup': { id: 'u11' },
  '/pages/chat/wechat/groupcard': { id: 'g1' },
  '/pages/chat/wechat/choosefriend': { types: 1 },
  '/pages/chat/wechat/groupmember': { id: 'g3' },
  '/pages/chat/message_assistant/compose_message': { id: '11@12' },
  '/pages/chat/wechat/sendred': { id: 'g3', type: 'GROUP' },
  '/pages/chat/wechat/transfer': { id: 'u21' },
  '/pages/chat/wechat/redinfo': { id: 'P2' },
  '/pages/chat/wechat/transferinfo': { id: 'P3' },
  '/pages/chat/wechat/transaction': { id: 1, money: '12.50' },
  '/pages/chat/circle/permissions': { id: 'u16' },
}
