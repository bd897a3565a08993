import { ref } from 'vue'
import type { Reply } from '@/api/request'
import { useSubmit } from '@/common/forms/submits'
import { $uStore, store } from '@/store'

/** Each word once, the latest first, and not too many. */
export const latest = (words: string[]) => [...new Set(words.filter(Boolean))].slice(0, 20)

/** Keeps a member's words, too. */
interface Server {
  load(): Promise<Reply<string[]>>
  /** One word, or all. */
  forget(word?: string): Promise<Reply<unknown>>
}

/** The words that somebody has searched for: a field of the store, and so kept on the phone. */
export function useSearches(field: 'shopSearchRecord' | 'lessonSearchRecord', server?: Server) {
  const words = ref(latest(store[field]))
  const kept = store.isLogin ? server : undefined
  if (kept) void load(kept)

  async function load({ load }: Server) {
    const before = words.value
    const reply = await load()
    // what was searched for meanwhile is newer than the reply
    if (reply.code === 200 && words.value === before) words.value = latest(reply.result)
  }
  function keep(now: string[]) {
    words.value = now
    $uStore(field, now)
  }

  return {
    words,
    remember: (word: string) => keep(latest([word, ...words.value])),
    /** Asks, then removes one word, or all of them. */
    forget: useSubmit((word?: string) => ({
      confirm: word
        ? { content: '是否删除该条记录', cancelText: '取消' }
        : { content: '确认删除全部历史记录？', confirmText: '我已确认' },
      send: async () => kept?.forget(word) ?? { code: 200 as const, result: undefined },
      next: () => keep(word ? words.value.filter((one) => one !== word) : []),
    })),
  }
}
export type Searches = ReturnType<typeof useSearches>
