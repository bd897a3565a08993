import { computed, ref } from 'vue'
import { getQw } from '@/api/qw'
import type { Reply } from '@/api/request'
import { useRecord } from '@/common'
import { qwsdk } from '@/common/phone/qwsdk'
import { $configInfo } from '@/config'
import { perPage } from '@/engine'
import { work } from '@/platform/work'

type Tabs = ReturnType<typeof getQw.qw_pendant_index>['empty']

/** Whose chat is open, what can be seen of them, and what is searched for in all the tabs. */
export const useSidebar = perPage(() => {
  const userId = ref('')
  const tabs = useRecord<Tabs>(async (): Promise<Reply<Tabs>> => {
    if (work.inside) {
      const { value, failed } = await qwsdk.getCurExternalContact()
      if (!value) return { code: 500, result: failed || '没有正在聊天的客户' }
      userId.value = value
    } else userId.value = $configInfo.work.contact
    return getQw.qw_pendant_index({ userId: userId.value })
  }, [])
  const tapped = ref(0)
  return {
    userId,
    tabs,
    words: ref(''),
    /** Coupons that were given, by their offers, while their cards are not in the chat yet. */
    given: new Map<number, number>(),
    /** The tab that is open; none before they are known. */
    tab: computed({
      get: () => tapped.value || tabs.record[0]?.id || 0,
      set: (id) => {
        tapped.value = id
      },
    }),
  }
})
