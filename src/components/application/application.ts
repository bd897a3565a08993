import { type Ref, ref, watch } from 'vue'
import type { Request } from '@/api/request'
import { useRecord } from '@/common/lists/records'
import type { Region } from '@/common/popups/popups'
import { onReturn } from '@/engine'

export interface Review {
  /** 0 under review, 1 approved, 2 refused for the reason in `remark`, 3 not yet applied. */
  is_check: number
  remark: string
}

/**
 * An application for the user to fill in: a `fresh` one, or the one that `filed` finds in the platform's answer. The way
 * back to the page brings only how its review stands: what has been typed stays.
 */
export function useApplication<R, A extends object>(
  load: () => Request<R>,
  fresh: A,
  filed: (found: R) => (A & Review) | null,
) {
  const found = useRecord(load)
  const form = ref({ ...fresh, is_check: 3, remark: '' }) as Ref<A & Review>
  watch(
    () => found.state === 'ready' && filed(found.record),
    (known) => {
      if (known) form.value = known
    },
  )
  onReturn(async () => {
    if (found.state !== 'ready') return
    const reply = await load()
    const known = reply.code === 200 && filed(reply.result)
    if (known) Object.assign(form.value, { is_check: known.is_check, remark: known.remark })
  })
  /** Takes all names of a region; none without one. */
  function place({ province = '', city = '', area = '', town = '' }: Partial<Region> = {}) {
    Object.assign(form.value, { province, city, area, town })
  }
  return { found, form, place }
}
