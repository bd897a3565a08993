import { getUser } from '@/api/user'
import { rsaEncrypt } from '@/common/forms/password'
import { sayOffline } from '@/common/popups/offline'
import { ahead, confirm, show } from '@/common/popups/popups'
import { loading, toast } from '@/common/popups/toasts'
import type { Yuan } from '@/domain/money'
import { push } from '@/engine'

const sheet = ahead(() => import('./pay-password.vue'))

/** What a password is for: whom or what is paid, and how much; `unit` where that is no money. */
export interface Purpose {
  title?: string
  sum?: Yuan
  unit?: string
}

/**
 * The pay password, typed on a keypad of its own and encrypted; nothing when the user turned back. Who has none yet is
 * led to where it is set, unless `surely` there is one.
 */
export async function askPassword(surely = false, about: Purpose = {}): Promise<string | undefined> {
  if (!surely && !(await hasPassword())) return undefined
  const typed = await show(sheet, about)
  const cipher = typed && rsaEncrypt(typed)
  if (cipher === false) toast('密码加密失败，请稍后重试')
  return cipher || undefined
}

/** Whether there is one; who has none is led to where it is set. */
export async function hasPassword() {
  const { code, result } = await loading('加载中', getUser.getUserAccountState())
  if (code === 0) sayOffline()
  if (code !== 200) return false
  if (!result.is_szzfmm) return true
  const sets = await confirm({
    title: '提示',
    content: '当前支付密码未设置，请先前往设置支付密码',
    confirmText: '立即前往',
    cancelText: '我再想想',
  })
  if (sets) void push('/pages/setting/paypassword/paypassword')
  return false
}
