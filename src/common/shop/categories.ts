import { computed, ref, watch } from 'vue'
import { getShareholder } from '@/api/shareholder'
import { useRecord } from '@/common/lists/records'
import type { Id } from '@/domain/record'

/** The categories below one, or all on top, as tabs; the first one is chosen until the user taps another. */
export function useCategories(id?: Id) {
  const loaded = useRecord(() => getShareholder.getCateList({ id }))
  const chosen = ref(0)
  watch(
    () => loaded.record,
    ([first]) => {
      chosen.value ||= first?.id ?? 0
    },
  )
  const tabs = computed(() =>
    loaded.record.map(({ id, title, piclink, piclinks }) => ({
      id,
      title,
      coin: (id === chosen.value && piclinks) || piclink,
    })),
  )
  return { loaded, chosen, tabs }
}
