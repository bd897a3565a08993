import { device } from '@/platform/device'
import { store } from '@/store'

/** A mini-program signs people in before they have a picture and a name: whoever lacks them is asked for these instead. */
export async function introduced(act?: () => unknown) {
  if (device.platform !== 'mini-program' || store.userInfo.is_applets_login) return act?.()
  const { openAppletLogin } = await import('@/components/login/applet-login')
  return openAppletLogin()
}
