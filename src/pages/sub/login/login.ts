import { reactive, ref } from 'vue'
import { getConfig } from '@/api/config'
import type { userInfo } from '@/api/user'
import { useRecord } from '@/common'
import { hasVisitorTyped } from '@/common/forms/leaving'
import { gotoBack, gotoHome, HOME, urlParse } from '@/common/links'
import { sayOffline } from '@/common/popups/offline'
import { toast } from '@/common/popups/toasts'
import { setuserInfo, wasAway } from '@/common/session/session'
import { open, type Path, perPage, stack, useQuery } from '@/engine'
import { parse } from '@/engine/address'
import { device, type Platform } from '@/platform/device'
import { routes } from '@/routes'
import { getCartNumber } from '@/store'

/** Nobody returns to these after signing in. */
export const INSTEAD: Record<string, string> = {
  '/pages/sub/login/login': HOME,
  '/pages/user/bindPhone/bindPhone': '/pages/home/userinfo/userinfo',
} satisfies Partial<Record<Path, string>>

/** Where one invites others. With a sharer it is a friend's invitation, and has done its work: the app begins. */
const INVITING = new Set<string>(['/pages/user/share/share', '/pages/qw/share/share'] satisfies Path[])

/** Where somebody is led who came here from `redirect`: only to pages of the app. */
export function wayBack(redirect: string) {
  const { path, query } = parse(redirect)
  if (INVITING.has(path) && query.tshare) return HOME
  return INSTEAD[path] ?? (Object.hasOwn(routes, path) ? redirect : HOME)
}

export type Panel = 'app' | 'web' | 'welcome' | 'applets' | 'wechat' | 'work'
/** Where the app stands inside another one, that decides who signs in and how. */
const PANELS: Partial<Record<Platform, Panel>> = {
  'mini-program': 'applets',
  messenger: 'wechat',
  work: 'work',
  douyin: 'web',
  alipay: 'welcome',
}

/** What the panels of the login page share: who is coming from where, what the platform offers, and how it ends. */
export const useLogin = perPage(() => {
  const query = useQuery('/pages/sub/login/login')
  const { redirect } = query
  const shared = urlParse(redirect)
  const tshare = query.tshare || shared.tshare || ''

  let asked!: ReturnType<typeof getConfig.getLoginConfig>
  const config = useRecord(() => {
    asked = getConfig.getLoginConfig({ cate: 'vue_login_bg' })
    return asked
  })
  /** Whether it is known what to agree to. Ways in that ask to agree wait for it, and ask again after a failure. */
  async function known() {
    if (config.state === 'failed') void config.reload()
    const { code } = await asked
    if (code === 0) sayOffline()
    return code === 200
  }
  /** The tick for the agreements, and how the user is asked for it. */
  const agreement = reactive({ ticked: false, asked: false, shaking: false })

  /** Signs the user in and leads back to where the login was asked for. */
  async function complete(user: typeof userInfo) {
    // whoever has only been away too long finds everything as it was, and visitors what they have typed
    const below = stack().at(-2)
    const stays = below?.fullPath === redirect && (wasAway(user) || hasVisitorTyped(below))
    if (!setuserInfo(user)) return toast('登录失败，请重试')
    void getCartNumber()
    if (!redirect) {
      toast('登录成功')
      return gotoHome(1)
    }
    await new Promise<void>((success) => toast({ title: '登录成功', duration: 1000, success }))
    return stays ? gotoBack() : open(wayBack(redirect), 'replaceAll')
  }

  return {
    panel: ref(PANELS[device.platform] ?? 'app'),
    redirect,
    tshare,
    /** For whoever has followed a friend's link and meets the login first: what comes after it. */
    hint:
      tshare &&
      stack().length === 1 &&
      (parse(wayBack(redirect)).path === HOME ? '好友邀请您加入' : '登录后继续查看好友的分享'),
    channel: query.channel || shared.channel || '',
    config,
    agreement,
    known,
    complete,
  }
})
