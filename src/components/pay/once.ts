import type { Reply } from '@/api/request'

/**
 * Makes something payable once, and answers by which id. If nobody knows how paying has ended, the same is looked up
 * before it is paid again.
 */
export function once() {
  let made = { what: '', id: '' }
  return async (what: string, order: () => Promise<Reply<string>>): Promise<Reply<string>> => {
    if (made.id && made.what === what) return { code: 200, result: made.id }
    const reply = await order()
    if (reply.code === 200) made = { what, id: reply.result }
    return reply
  }
}
