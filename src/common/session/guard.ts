/** Every navigation asks here first whether it may go on, and where else it leads. */

import { unpack } from '@/common/links'
import { loading, toast } from '@/common/popups/toasts'
import { $configInfo } from '@/config'
import { after } from '@/domain/after'
import { same } from '@/domain/record'
import type { Kind, Page, Path, RouteRecord } from '@/engine'
import type { Address } from '@/engine/address'
import { routes } from '@/routes'
import { store } from '@/store'
import { AGREEMENT, CONSENT, consentMissing } from './consent'
import { LOGIN } from './session'

const MINE: Path = '/pages/home/userinfo/userinfo'
/** Pages whose links carry who shared them. */
const SHARED = new Set<string>([
  '/pages/shop/shopdetail/shopdetail',
  '/pages/shop/activity_cut_detail/activity_cut_detail',
  '/pages/shop/activity_grouping/activity_grouping',
  '/pages/news/newsdetail/newsdetail',
  '/pages/user/share/share',
  '/pages/qw/share/share',
  '/pages/live/reply/reply',
  '/pages/lesson/lessoninfo/lessoninfo',
  '/pages/live/live_pull/live_pull',
] satisfies Path[])
/** A slow messaging service holds up no page for longer. */
const PATIENCE = 3000

interface Detour {
  path: string
  query: Record<string, string | undefined>
  kind?: Kind
  /** What the user is told on the way. */
  say?: string
}
type Session = Pick<typeof store, 'isLogin' | 'baseConfig'> & {
  userInfo: Pick<(typeof store)['userInfo'], 'username' | 'tel' | 'tid'>
}

/** Where a navigation leads instead of its target; nothing when it may go on. `again`: the browser only comes back to it. */
export function detour(
  to: Address & { kind?: Kind },
  from: Address | undefined,
  session: Session,
  again = false,
): Detour | undefined {
  const { isLogin, userInfo: me } = session
  const { reg_tel, reg_permission } = session.baseConfig.shop
  const sharer = unpack({ tshare: to.query.tshare, scene: to.query.scene }).tshare
  const login = (query: Detour['query']): Detour => ({ path: LOGIN, query, kind: 'push' })

  if (to.path === LOGIN) {
    // opening it signs out, which nobody means who has signed in there and then goes one step forward
    if (again && isLogin) return { path: from?.path ?? '/', query: from?.query ?? {} }
    const back = from?.path === LOGIN ? from.query.redirect : from?.fullPath
    return !to.query.redirect && back ? login({ ...to.query, redirect: back }) : undefined
  }
  if (!isLogin) {
    if (!sharer && !(routes as Record<string, RouteRecord>)[to.path]?.user) return undefined
    return { ...login({ tshare: sharer, redirect: to.fullPath }), say: '即将前往登录' }
  }
  // both open as the target would have: after signing in no login page stays below, and the way on is the one asked for
  if (to.path === MINE && reg_tel === '1' && me.username && !me.tel) {
    const query = { redirect: to.kind === 'replaceAll' ? to.fullPath : from?.fullPath }
    return { path: '/pages/user/bindPhone/bindPhone', query, say: '即将前往绑定手机号' }
  }
  if (to.path === MINE && reg_permission === '1' && same(me.tid, 0))
    return { path: '/pages/user/bindShare/bindShare', query: { redirect: to.fullPath } }
  if (SHARED.has(to.path) && !sharer && me.username)
    return { path: to.path, query: { ...to.query, tshare: me.username } }
  return undefined
}

export async function guard(to: Address, from?: Page, again = false): Promise<Detour | undefined> {
  if (consentMissing() && to.path !== CONSENT && to.path !== AGREEMENT)
    return { path: CONSENT, query: { redirect: to.fullPath }, kind: 'replaceAll' }
  if (store.isLogin && $configInfo.imOpen && $configInfo.autoImLogin && $configInfo.autoImLoginPath.includes(to.path))
    await messagingReady()
  const way = detour(to, from, store, again)
  if (way?.say) toast({ title: way.say, duration: 500 })
  return way
}

/** Waits for the messaging service, whose pages open without it too. */
async function messagingReady() {
  const ready = import('@/common/chat/im').then(({ ensureImReady }) => ensureImReady()).catch(() => false)
  await loading('IM帐号登录中...', Promise.race([ready, after(PATIENCE)]))
}
