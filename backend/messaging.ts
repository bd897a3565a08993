/** The messaging service of the demo world. Conversations live in memory. */
import { createHash, randomUUID } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { empty, fromJson, shaped } from '@/domain/record'
import { type Content, type Conversation, type Member, type Message, type MessagingService, payloads } from '@/platform/messaging'
import type { Word } from '@/platform/messaging-socket'
import { now } from './clock'
import { Refusal, refuse } from './core'
import { members } from './members'
import { table } from './seed'

/** Proves to this service that the backend has let an account in. It follows from the account and outlives a restart. */
export const imSignature = (account: string) => createHash('sha256').update(`im ${account}`).digest('hex')

type Entry = Content & { ID: string; from: string; time: number }
interface Chat {
  id: string
  group?: { name: string; avatar: string }
  members: string[]
  entries: Entry[]
  /** How many entries each account has seen. */
  seen: Map<string, number>
}

const accountOf = (uid: number | string) => `u${uid}`
const pair = (one: string, other: string) => [one, other].sort().join(' ')
const chats = new Map<string, Chat>()

for (const { id, title, avatar, members } of table('groups', { id: '', title: '', avatar: '', members: '' }))
  start(`g${id}`, members.split('@').map(accountOf), { name: title, avatar })
for (const { chat, uid, minutes_ago, content } of table('chats', { chat: '', uid: 0, minutes_ago: 0, content: '' })) {
  const two = chat.split('-').map(accountOf)
  const { entries, seen, members } = chats.get(chat) ?? chats.get(pair(...(two as [string, string]))) ?? start(pair(...))
}

function start(id: string, members: string[], group?: Chat['group']): Chat {
  const chat = { id, members, group, entries: [], seen: new Map() }
  chats.set(id, chat)
  return chat
}
