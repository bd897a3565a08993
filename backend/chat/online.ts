import type { WebSocket } from 'ws'
import type { News, Word } from '@/platform/messaging-socket'

/** Who is connected, by account: a person may have several phones and windows. */
export const online = new Map<WebSocket, string>()
export const post = (socket: WebSocket, word: Word) => socket.send(JSON.stringify(word))

/** Everybody gets the news as they are to see them. */
export function tell(accounts: Iterable<string>, newsFor: (account: string) => News) {
  for (const account of new Set(accounts))
    for (const [socket, who] of online) if (who === account) post(socket, newsFor(account))
}
