import type { trackedCustomer } from '@/api/drag'
import { openRow } from '@/common'
import { publicName } from '@/domain/person'
import type { Id } from '@/domain/record'
import { durationText } from '@/domain/time'
import { push } from '@/engine'

interface Visitor {
  uid: Id
  avatar: string
  nickname: string
  username?: string
  last_time?: number
}
/** Opens what is known of a customer. The figures stay those of the row that was tapped. */
export function openCustomer(
  { uid: id, ...custom_ar }: Visitor,
  { hits, seconds }: { hits: number; seconds: number },
  types = 'product',
) {
  const row = { id, custom_ar }
  return openRow('/pages/supplier/drag/customer_info', row, { hit_num: hits, time_cn: durationText(seconds), types })
}

/** Opens the form for what was agreed with a customer; `id` is that of the record that the user keeps of them. */
export const writeNote = (id: Id, who: Pick<typeof trackedCustomer, 'nickname' | 'username' | 'custom_type'>) =>
  push('/pages/supplier/drag/customer_follow', { id, name: publicName(who), custom_type: who.custom_type })
