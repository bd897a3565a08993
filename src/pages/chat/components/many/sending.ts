/** One message to many friends, each in the chat with them. */
import { watch } from 'vue'
import { getChat } from '@/api/chat'
import { confirm, loading } from '@/common'
import { toArchive } from '@/common/chat/cards'
import type { Enclosure } from '@/common/chat/enclosures'
import { giveUp, say, sayAgain, uploaded } from '@/common/chat/sending'
import { top } from '@/engine'
import type { Content } from '@/platform/messaging'
import type { friend } from '@/store/im'
import { nameOf } from '../friends'

type Friend = typeof friend
interface Copy {
  friend: Friend
  chat: string
  /** Of the message, once there is one. */
  ID: string
  sent: boolean
}

const TEXT = '正在发送中...'
/** So many are named when they can't be reached. */
const NAMED = 3

/**
 * Ends with those who have it. Whoever wasn't reached is asked about: the same message goes to them again, or they are left
 * out. Nobody asks once the page has been left: then it waits in the chats with them.
 */
export async function sayToMany(friends: readonly Friend[], what: Content | Enclosure): Promise<Friend[]> {
  const page = top()
  const copies = friends.map((friend): Copy => ({ friend, chat: `C2C${friend.im}`, ID: '', sent: false }))
  let missed = copies
  do {
    await loading(TEXT, async (tell) => {
      const share = () => [...uploaded.values()].find((one) => one < 1)
      const stop = watch(share, (now) => tell(now === undefined ? TEXT : `正在上传中 ${Math.round(now * 100)}%`))
      await Promise.all(missed.map((copy) => deliver(copy, what)))
      stop()
    })
    missed = copies.filter(({ sent }) => !sent)
  } while (missed.length && top() === page && (await askAgain(missed, copies.length)))

  if (top() === page) for (const { chat, ID } of missed) giveUp(chat, ID)
  return copies.filter(({ sent }) => sent).map(({ friend }) => friend)
}

async function deliver(copy: Copy, what: Content | Enclosure) {
  if (copy.ID) copy.sent = await sayAgain(copy.chat, copy.ID)
  else Object.assign(copy, await say(copy.chat, what))
}

function askAgain(missed: Copy[], all: number) {
  const names = missed.slice(0, NAMED).map(({ friend }) => nameOf(friend))
  return confirm({
    content: `${names.join('、')}${missed.length > NAMED ? `等${missed.length}个朋友` : ''}没有收到这条消息`,
    confirmText: '再次发送',
    cancelText: missed.length < all ? '仅保存记录' : '取消发送',
  })
}

/** Has the server remember who was sent what. It is with them whatever becomes of that: so only the record is tried again. */
export async function recordSending(friends: readonly Friend[], what: Content | Enclosure) {
  const page = top()
  const { types, content: val } = toArchive('stored' in what ? await what.stored(() => {}) : what)!
  const im = JSON.stringify(friends.map((friend) => ({ im: friend.im, nickname: nameOf(friend) })))
  const save = () => loading(TEXT, getChat.addImSending.quietly({ im, val, types }))
  const question = { content: '消息已送达，但发送记录没有保存', confirmText: '重新保存', cancelText: '不保存' }
  while ((await save()).code !== 200 && top() === page && (await confirm(question)));
}
