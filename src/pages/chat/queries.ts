import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** The account or the group (`type` "group") that the code is of. */
    '/pages/chat/wechat/ewm': { id: string; type?: string }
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
  '/pages/chat/wechat/ewm': { id: 'u2' },
  '/pages/chat/wechat/sendred': { id: 'g3', type: 'GROUP' },
  '/pages/chat/wechat/transfer': { id: 'u21' },
  '/pages/chat/wechat/redinfo': { id: 'P2' },
  '/pages/chat/wechat/transferinfo': { id: 'P3' },
  '/pages/chat/wechat/transaction': { id: 1, money: '12.50' },
  '/pages/chat/circle/permissions': { id: 'u16' },
}
