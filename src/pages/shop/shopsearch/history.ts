import { ref } from 'vue'
import { getProduct } from '@/api/product'
import { useSubmit } from '@/common'
import { $uStore, store } from '@/store'

/** Each word once, the latest first, and not too many. */
export const latest = (words: string[]) => [...new Set(words.filter(Boolean))].slice(0, 20)

/** The words that the shopper has searched for. They are kept on the phone, and for members on the server too. */
export function useSearchHistory() {
  const words = ref(latest(store.shopSearchRecord))
  if (store.isLogin) void load()

  async function load() {
    const before = words.value
    const reply = await getProduct.getProductSearchRecord()
    // what was searched for meanwhile is newer than the reply
    if (reply.code === 200 && words.value === before) words.value = latest(reply.result)
  }
  function keep(now: string[]) {
    words.value = now
    $uStore('shopSearchRecord', now)
  }

  return {
    words,
    remember: (word: string) => keep(latest([word, ...words.value])),
    /** Asks, then removes one word, or all of them. */
    forget: useSubmit((word?: string) => ({
      confirm: word
        ? { content: '是否删除该条记录', cancelText: '取消' }
        : { content: '确认删除全部历史记录？', confirmText: '我已确认' },
      send: async () =>
        store.isLogin ? getProduct.clearProductSearchRecord({ id: word }) : { code: 200 as const, result: undefined },
      next: () => keep(word ? words.value.filter((one) => one !== word) : []),
    })),
  }
}
