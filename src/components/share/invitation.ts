import { getUser } from '@/api/user'
import { useRecord } from '@/common'
import { device } from '@/platform/device'
import { store } from '@/store'

const CODES = { messenger: '2', work: '2', 'mini-program': '3' } as const

/** The user's invitation, with a code for where the app stands. */
export function useInvitation() {
  const { platform } = device
  const ewm_type = platform in CODES ? CODES[platform as keyof typeof CODES] : '1'
  return useRecord(() => getUser.getUserShareQrcode({ id: store.userInfo.id, ewm_type }))
}
