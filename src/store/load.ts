import type { Reply } from '@/api/request'
import { store } from './state'

/** Takes a result into the store, and tells whether it did. What arrives when its owner has signed out is nobody's. */
export async function load<T>(ask: () => Promise<Reply<T>>, take: (result: T) => void) {
  const { uid } = store.userInfo
  const reply = await ask().catch(() => undefined) // the operation's own code may not be loaded yet, and never arrive
  if (reply?.code !== 200 || store.userInfo.uid !== uid) return false
  take(reply.result)
  return true
}
