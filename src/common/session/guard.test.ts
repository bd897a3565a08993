import { expect, test } from 'vitest'
import type { Kind } from '@/engine'
import { build, parse } from '@/engine/address'
import { store } from '@/store'
import { detour } from './guard'

const HOME = '/pages/home/index/index'
const MINE = '/pages/home/userinfo/userinfo'
const LOGIN = '/pages/sub/login/login'
const PRODUCT = '/pages/shop/shopdetail/shopdetail'
const ORDERS = '/pages/order/orderlist/orderlist?status=1'

interface Situation {
  /** Missing: a visitor. */
  me?: { username?: string; tel?: string; tid?: number | string }
  /** How it opens. */
  kind?: Kind
  /** What the platform demands. */
  shop?: { reg_tel?: string; reg_permission?: string }
  from?: string
}
const ann = { username: 'ann', tel: '138', tid: 7 }
const strict = { reg_tel: '1', reg_permission: '1' }

test.each<[case_: string, to: string, Situation, path?: string, query?: object]>([
  ['a visitor opens an open page', PRODUCT, {}],
  ['a visitor needs to sign in', ORDERS, { from: HOME }, LOGIN, { redirect: ORDERS }],
  [
    'a visitor follows a shared link',
    `${PRODUCT}?id=1&tshare=bob`,
    {},
    LOGIN,
    { tshare: 'bob', redirect: `${PRODUCT}?id=1&tshare=bob` },
  ],
  [
    'a visitor scans a shared code',
    `${PRODUCT}?scene=id%3D1%26tshare%3Dbob`,
    {},
    LOGIN,
    { tshare: 'bob', redirect: `${PRODUCT}?scene=id%3D1%26tshare%3Dbob` },
  ],
  [
    'the login page learns where to return',
    `${LOGIN}?channel=3`,
    { from: ORDERS },
    LOGIN,
    { channel: '3', redirect: ORDERS },
  ],
  ['the login page, opened first', LOGIN, {}],
  ['the login page, opened from itself', LOGIN, { from: `${LOGIN}?redirect=%2Fx` }, LOGIN, { redirect: '/x' }],
  ['the login page knows it already', `${LOGIN}?redirect=%2Fx`, { from: HOME }],
  [
    'a phone number is missing',
    MINE,
    { me: { username: 'ann', tid: 0 }, shop: strict, from: HOME },
    '/pages/user/bindPhone/bindPhone',
    { redirect: HOME },
  ],
  [
    'a phone number is missing after signing in',
    MINE,
    { me: { username: 'ann', tid: 0 }, shop: strict, from: LOGIN, kind: 'replaceAll' },
    '/pages/user/bindPhone/bindPhone',
    { redirect: MINE },
  ],
  [
    'a referrer is missing',
    MINE,
    { me: { ...ann, tid: '0' }, shop: strict, from: HOME },
    '/pages/user/bindShare/bindShare',
    { redirect: MINE },
  ],
  ['the referrer is not known', MINE, { me: { ...ann, tid: undefined }, shop: strict }],
  ['nothing is demanded', MINE, { me: { username: 'ann', tid: 0 } }],
  ['a member opens a page that is shared', `${PRODUCT}?id=1`, { me: ann }, PRODUCT, { id: '1', tshare: 'ann' }],
  ['a member follows a shared link', `${PRODUCT}?tshare=bob`, { me: ann }],
  ['a member scans a shared code', `${PRODUCT}?scene=tshare%3Dbob`, { me: ann }],
  ['a member without a user name', PRODUCT, { me: { tid: 7 } }],
])('%s', (_, to, { me, shop, from, kind }, path, query) => {
  const session = {
    isLogin: !!me,
    userInfo: { username: '', tel: '', tid: undefined, ...me },
    baseConfig: { ...store.baseConfig, shop: { ...store.baseConfig.shop, ...shop } },
  }
  const way = detour({ ...parse(to), kind }, from ? parse(from) : undefined, session)
  expect(way && { path: way.path, query: way.query }).toEqual(path && { path, query })
  // there it arrives
  if (way) expect(detour(build(way.path, way.query), from ? parse(from) : undefined, session)).toBeUndefined()
})
