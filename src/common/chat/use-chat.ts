import { onHide, onShow, onUnload } from '@/engine'
import { type Chat, chatWith, comeToFront, cover, enter, loadOlder, markRead, quit } from './conversations'
import { ensureImReady } from './im'

/** The chat that a page shows. `type` is "GROUP", "service", or of two people. */
export function useChat(id: string, type = 'C2C'): Chat {
  const chat = chatWith(`${type === 'GROUP' ? 'GROUP' : 'C2C'}${id}`)
  chat.service = type === 'service'
  enter(chat)
  onShow(() => comeToFront(chat))
  onHide(() => cover(chat))
  const woken = () => markRead() // of its own: another chat that ends above this one takes only its own away
  document.addEventListener('visibilitychange', woken)
  onUnload(() => {
    document.removeEventListener('visibilitychange', woken)
    quit(chat)
  })
  void signIn(chat) // messages come by themselves as soon as the service is there
  return chat
}
async function signIn(chat: Chat) {
  const ready = await ensureImReady()
  if (!ready) chat.fault = '聊天服务未连接，请稍后重试'
  return ready
}

/** After a fault: signs in if that is what lacks, and loads what didn't come. */
export const loadAgain = async (chat: Chat) => (await signIn(chat)) && loadOlder(chat)
