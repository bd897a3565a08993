import { onScopeDispose } from 'vue'
import type { Reply } from '@/api/request'
import { isVisited } from '@/common/session/visiting'
import { onReturn, usePage } from '@/engine'
import { store } from '@/store'

/** Longer than it takes until the login page opens. */
const PATIENCE = 2000

/**
 * What a page could not load is asked for again by itself: after an expired session when the page is back in front,
 * signed in or as a visitor, and after a lost connection when that is back. `fail` when there is nothing to wait for.
 */
export function useTries(again: () => unknown, fail: () => void) {
  const page = usePage()
  let asker = ''
  let expired = false
  let visited = false
  let stop = () => {}

  /** Before each try. */
  function begin() {
    asker = store.userInfo.uid
    expired = false
    visited = isVisited(page)
    stop()
    removeEventListener('online', again)
  }
  onScopeDispose(begin)
  onReturn(() => {
    if (!expired) return
    // who turns back at the login page isn't sent there once more
    if (store.isLogin || (asker && !page.record.user)) again()
    else fail()
  })

  return {
    begin,
    /** Takes the reply of a try that has failed; answers whether the login page comes, so that nothing is said here. */
    failed(reply: Reply<unknown>) {
      if (reply.code === 0) addEventListener('online', again)
      expired = needsUser(reply)
      const waits = expired && !visited
      if (waits) stop = page.timer(fail, PATIENCE, false)
      return waits
    },
  }
}

/** Whether the server wants to know who asks: the session has ended, or there is none. */
export const needsUser = ({ code }: Reply<unknown>) => code === 602 || code === 603

/** Why something could not be loaded, in the server's words; nothing when there was no reply. */
export const reasonOf = ({ code, result }: Reply<unknown>) =>
  code ? (typeof result === 'string' && result) || '加载失败' : undefined
