import { computed, ref } from 'vue'
import { getReceiving } from '@/api/receiving'
import { usePagedList } from '@/common/lists/lists'
import { same } from '@/domain/record'
import { monthOf } from '@/domain/time'
import { store } from '@/store'

/** The workers who have done most in a month, at first the present one, and where the user stands among them. */
export function useRanking() {
  const month = ref(monthOf(Date.now() / 1000))
  const list = usePagedList(() => getReceiving.getReceivingRankingList({ times: month.value }), {
    filter: month,
    last: () => true,
  })
  /** Counted from 1; 0 for whoever isn't ranked. */
  const place = computed(() => list.rows.findIndex(({ uid }) => same(uid, store.userInfo.id)) + 1)
  return { month, list, place }
}
