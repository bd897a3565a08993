import { beforeEach, expect, test, vi } from 'vitest'
import type { OtherCode } from '@/api/request'
import { top } from '@/engine'
import { $uStore, store } from '@/store'
import { answered } from './replies'
import { visitOn } from './visiting'

/** What the user notices, in order. */
const seen = vi.hoisted(() => [] as string[])
vi.mock('@/engine', () => {
  const page = { path: '/pages/home/index/index' }
  return {
    top: () => page,
    stack: () => [],
    push: (path: string) => seen.push(`push ${path}`),
    open: (address: string, kind = 'push') => seen.push(`${kind} ${address}`),
  }
})
vi.mock('@/common/popups/toasts', () => ({
  toast: (what: string | { title?: string; icon?: string }) =>
    seen.push(`toast ${typeof what === 'string' ? what : (what.title ?? what.icon)}`),
}))
vi.mock('@/common/popups/popups', () => ({
  confirm: async ({ content }: { content: string }) => {
    seen.push(`ask ${content}`)
    return true
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
  seen.length = 0
})

const NOBODY = { path: '', uid: '', user_key: '', quiet: false, raw: false, page: top() }
/** A page's two requests get the same reply. */
async function reply(code: OtherCode | 200, result: unknown, sent: object = {}) {
  for (let i = 0; i < 2; i++) answered({ code, result, code_desc: '系统错误' } as never, { ...NOBODY, ...sent })
  await vi.advanceTimersByTimeAsync(3000)
  return seen.join(', ')
}

const PAGE = '/pages/user/un_enable/un_enable'
const BIND = 'push /pages/user/bindPhone/bindPhone'

test.each<[...Parameters<typeof reply>, noticed: string]>([
  [200, '', {}, ''],
  [0, undefined, {}, ''],
  [10008, { info: '请先激活', url: PAGE }, {}, `toast 请先激活, push ${PAGE}`],
  [10008, { info: '', url: PAGE }, {}, `replaceAll ${PAGE}`],
  [10008, { info: '', url: '/' }, {}, 'replaceAll /'],
  [10008, { info: '', url: 'https://a.cn/pages/home/index/index' }, {}, 'toast '],
  [11000, { content: '库存已更新' }, {}, 'ask 库存已更新'],
  [500, '请先绑定手机号', {}, `ask 请先前往绑定手机号, ${BIND}`],
  [404, '需要推荐人才能下单', {}, 'ask 请先前往绑定推荐人才能下单, push /pages/user/bindShare/bindShare'],
  [500, '需要推荐人才能下单', {}, 'toast 需要推荐人才能下单, toast 需要推荐人才能下单'],
  [500, null, {}, 'toast 系统错误, toast 系统错误'],
  [500, { info: '无需再审核' }, {}, 'toast 无需再审核, toast 无需再审核'],
  [500, '库存不足', { quiet: true }, ''],
  [602, '请先登录', { raw: true }, ''],
  [602, '请先登录', { quiet: true }, ''],
])('%i %j %j', async (code, result, sent, noticed) => expect(await reply(code, result, sent)).toBe(noticed))

/** `uid` and, for who has signed in once more, another key. */
const person = (name: string) => ({ uid: name.slice(0, 3), user_key: name })
test.each([
  [
    'ends the session of the user who asked, once',
    'ann',
    'ann',
    false,
    'toast 登录已过期, push /pages/sub/login/login',
  ],
  ['leaves another user signed in', 'ann', 'bob', true, ''],
  ['of an earlier session leaves its user signed in', 'ann', 'ann again', true, ''],
  ['leads a visitor to the login page', '', '', false, 'toast 登录已过期, push /pages/sub/login/login'],
])('code 602 %s', async (_, asked, now, stays, noticed) => {
  $uStore('userInfo', { ...store.userInfo, ...person(now) })
  $uStore('isLogin', !!now)
  expect(await reply(602, '登录已过期', person(asked))).toBe(noticed)
  expect(store.isLogin).toBe(stays)
})

test.each([
  ['opens no login page again for what it asks by itself', false, ''],
  ['opens one after a tap', true, 'toast 请先登录, push /pages/sub/login/login'],
])('a page to which a visitor has turned back %s', async (_, tapped, noticed) => {
  $uStore('userInfo', { ...store.userInfo, ...person('') })
  visitOn([top()!])
  expect(await reply(602, '请先登录', { tapped })).toBe(noticed)
})
