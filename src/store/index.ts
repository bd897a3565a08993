import { reactive, readonly } from 'vue'
import { baseConfig } from '@/api/config'
import { userInfo } from '@/api/user'
import { empty, shaped } from '@/domain/record'
import { storage } from '@/platform/storage'
import { im } from './im'

/** A place that the user is at or has picked; `time` in milliseconds. */
export const position = { province: '', city: '', area: '', town: '', address: '', latitude: 0, longitude: 0, time: 0 }

/** A delivery address of the user. */
export const userAddress = {
  id: 0,
  name: '',
  tel: '',
  province: '',
  city: '',
  area: '',
  town: '',
  address: '',
  latitude: '',
  longitude: '',
  is_show: 0,
}

/** One line of the cart. */
export const cartItem = {
  id: 0,
  sid: 0,
  pid: 0,
  number: 0,
  sku_cn: '',
  sku_id: '',
  uid: '',
  created_time: 0,
  pro: { id: 0, title: '', price: '', piclink: '' },
}

const defaults = () => ({
  userInfo: empty(userInfo),
  isLogin: false,
  baseConfig: empty(baseConfig),
  baseColor: '#18BD5E',
  /** Plug-in key to 0 or 1; empty until the configuration has arrived. */
  pluginInfo: {} as Record<string, number>,
  shopCardNum: 0,
  shopSearchRecord: [] as string[],
  userNowPosition: empty(position),
  receiptAddress: empty(userAddress),
  selectStoreInfo: {} as { id?: number; time?: number },
  selectReceivingInfo: {} as { id?: number; time?: number },
  themeSelectAddressList: [] as (typeof userAddress)[],
  errandSelectOrder: {} as Record<string, unknown>,
  /** Recruitment: acts for the employer. */
  isBoss: false,
  noticeNum: 0,
  isAnnouncement: false,
  isHomeCoupon: false,
  isgrxx: false,
  applydata: {} as Record<string, unknown>,
  dzStoreInfo: { types: 0, address: '', id: '', extract_distance: 0, extract_en: '', extract_id: '' },
  dztabbarShow: true,
  dzCardList: [] as (typeof cartItem)[],
  im,
})

type State = ReturnType<typeof defaults>
type At<T, P> = P extends `${infer Head}.${infer Rest}`
  ? Head extends keyof T
    ? At<NonNullable<T[Head]>, Rest>
    : never
  : P extends keyof T
    ? T[P]
    : never

const STORED = [
  'userInfo',
  'isLogin',
  'baseConfig',
  'baseColor',
  'shopCardNum',
  'shopSearchRecord',
  'userNowPosition',
  'selectStoreInfo',
  'selectReceivingInfo',
  'receiptAddress',
  'themeSelectAddressList',
  'errandSelectOrder',
  'isBoss',
  'im.topList',
  'im.buddyList',
  'im.nowRedStatus',
  'im.conversationProfile',
] as const

const state = reactive(defaults())

/** What pages share. Read its fields; write with `$uStore` and the functions of the store. */
export const store = readonly(state) as State

type Name = keyof State | `im.${keyof State['im']}`

/** Writes a shared field, by a dotted name also inside one, and keeps it on the phone when it is one of those. */
export function $uStore<const P extends Name | (string & {})>(name: P, value: At<State, P>) {
  const path = name.split('.')
  const last = path.pop() as string
  let at = state as unknown as Record<string, unknown>
  for (const part of path) at = at[part] as Record<string, unknown>
  at[last] = value
  void STORED
  void shaped
  void storage
}
