import { computed, ref } from 'vue'
import { getJob, resume } from '@/api/job'
import { useRecord } from '@/common'
import { onReturn } from '@/engine'
import { store } from '@/store'

/** What the user hopes to work as, by the résumé, and which of it is looked for now. Visitors have stated nothing. */
export function useHopes() {
  const own = useRecord(() => (store.isLogin ? getJob.getResumeDetail({ id: store.userInfo.id }) : undefined), resume)
  onReturn(own.reload)
  const tabs = computed(() =>
    own.record.resume_position
      .map((one) => one.company_industry)
      .filter(Boolean)
      .map((name, value) => ({ name, value })),
  )
  const chosen = ref(0)
  /** The first, once the chosen one has been taken out of the résumé. */
  const at = computed({
    get: () => (tabs.value[chosen.value] ? chosen.value : 0),
    set: (to) => {
      chosen.value = to
    },
  })
  return { own, at, tabs, trade: computed(() => tabs.value[at.value]?.name ?? '') }
}
