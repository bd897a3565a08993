import type { cityinfoComment } from '@/api/cityinfo'
import { toast } from '@/common/popups/toasts'
import type { Said } from '@/components/comments/said'
import { device } from '@/platform/device'

/** Calls whoever has left this number. */
export const call = (tel: string) => (tel ? device.call(tel) : toast('手机号不存在'))

export const pathOf = (names: readonly string[]) => names.join('-')
/** Where it stands and since when, as far as that is known. */
export const notesOf = (names: readonly string[], when: string) => [
  ...(names.length ? [`【${pathOf(names)} 】`] : []),
  ...(when ? [`【${when}】`] : []),
]

export const saidOn = ({ reply_info: content, rating: rank, ...said }: typeof cityinfoComment): Said => ({
  ...said,
  content,
  rank,
})
