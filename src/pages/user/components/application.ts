import { type Ref, ref, watch } from 'vue'
import type { Reply, Request } from '@/api/request'
import { useRecord } from '@/common/lists/records'
import type { Region } from '@/common/popups/popups'
import { onReturn } from '@/engine'

type Place = Pick<Region, 'province' | 'city' | 'area' | 'town'>

export interface Review {
  /** 0 under review, 1 approved, 2 refused for the reason in `remark`, 3 not yet applied. */
  is_check: number
  remark: string
}

/**
 * An application as the platform keeps it, or a `fresh` one, for the user to fill in. The way back to the page brings
 * only how its review stands: what has been typed stays.
 */
export function useApplication<A extends Review & Place, R extends { content: A | null }>(
  load: () => Request<R>,
  fresh: A,
) {
  const found = useRecord(load)
  const form = ref(fresh) as Ref<A>
  watch(
    () => found.record.content,
    (stored) => {
      if (stored) form.value = stored
    },
  )
  onReturn(async () => {
    if (found.state !== 'ready') return
    const { code, result }: Reply<R> = await load()
    if (code !== 200 || !result.content) return
    form.value.is_check = result.content.is_check
    form.value.remark = result.content.remark
  })
  /** Takes all names of a region; none without one. */
  function place({ province = '', city = '', area = '', town = '' }: Partial<Place> = {}) {
    Object.assign(form.value, { province, city, area, town })
  }
  return { found, form, place }
}
