import type { Reply } from '@/api/request'
import { useInterval } from '@/engine'

interface Held<R> {
  record: R
  readonly state?: 'loading' | 'ready' | 'failed'
}

/**
 * Asks again every five seconds, while the page is in front, until the money is there. A lost reply changes nothing; when
 * the server says no, it is not asked any more.
 */
export function useUntilPaid<R extends { is_pay: number }>(held: Held<R>, again: () => Promise<Reply<R>>) {
  let asking = false
  const stop = useInterval(async () => {
    if (held.record.is_pay) return stop()
    if (asking || (held.state && held.state !== 'ready')) return
    asking = true
    const reply = await again()
    asking = false
    if (reply.code === 200) held.record = reply.result
    else if (reply.code) stop()
  }, 5000)
}
