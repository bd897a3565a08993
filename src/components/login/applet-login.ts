import { getUser } from '@/api/user'
import { loading, show } from '@/common'
import { signin } from '@/platform/signin'

/** Completes the profile of a mini-program's user (`is_applets_login` 0). Answers whether that has been done. */
export async function openAppletLogin() {
  const known = await loading('加载中', knownProfile())
  return !!(await show(() => import('./applet-login.vue'), { known }))
}

async function knownProfile() {
  const { value: code } = await signin.loginCode()
  const reply = code ? await getUser.getAppletsOpenId.quietly({ code }) : undefined
  return reply?.code === 200 ? reply.result : { avatar: '', nickname: '' }
}
