import { after } from '@/domain/after'

/**
 * What the user has changed by a tap is newer than any answer that was asked for before the server had heard of it: a
 * heart, a star or a follow, and a row that was put into a list, changed there or taken out.
 */
let count = 0
const underWay = new Set<Promise<unknown>>()
/** A tap that gets no answer holds up all pages no longer than this, in milliseconds. */
const PATIENCE = 5000

/** Something looks different now, or the server has said what becomes of it. */
export const changed = () => void count++

/** The server is being told of a tap. */
export function telling<T>(reply: Promise<T>) {
  const heard = Promise.race([reply, after(PATIENCE)])
  const forget = () => underWay.delete(heard)
  underWay.add(heard)
  heard.then(forget, forget)
  return reply
}

/**
 * Begins when something is asked for; what it gives is called with the answer: whether that is too old to be shown. If so
 * it settles once the server has heard of all taps, when it is worth asking again.
 */
export function changesFromNow() {
  const before = count
  return async () => {
    const isOld = before !== count || underWay.size > 0
    if (isOld) await Promise.allSettled(underWay)
    return isOld
  }
}
