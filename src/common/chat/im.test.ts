import { expect, test, vi } from 'vitest'
import { transferOrder } from '@/api/chat'
import { getUser } from '@/api/user'
import type { MessagingEvents } from '@/platform/messaging'
import { $uStore, store } from '@/store'
import { $imSdk, ensureImReady } from './im'

const login = vi.hoisted(() => vi.fn<(account: string) => Promise<void>>())
vi.mock('@/platform/messaging', () => ({
  SYSTEM: '',
  messaging: () => undefined,
  startMessaging: async (events: MessagingEvents) => ({
    login: (account: string) => login(account).then(events.ready),
  }),
}))
const account = (im: string) => {
  const result = { appid: '1', im, im_sig: 'x' }
  return () => Object.assign(Promise.resolve({ code: 200 as const, result }), { empty: result })
}
vi.spyOn(getUser, 'getImUserInfo').mockImplementation(account('u1'))
vi.spyOn(getUser, 'getImCompanyInfo').mockImplementation(account('c1'))

test('messaging starts once for all who wait, again after a failure, and anew for the other side', async () => {
  login.mockRejectedValueOnce(new Error('no connection')).mockResolvedValue()
  const accounts = () => login.mock.calls.flat().join(' ')

  expect(await ensureImReady()).toBe(false)
  expect(accounts()).toBe('')

  $uStore('isLogin', true)
  $uStore('userInfo.im', 'u1')
  expect(await Promise.all([ensureImReady(), ensureImReady()])).toEqual([false, false])
  expect(await Promise.all([ensureImReady(), ensureImReady()])).toEqual([true, true])
  expect(await ensureImReady()).toBe(true)
  expect(accounts()).toBe('u1 u1')

  $uStore('isBoss', true)
  expect(await ensureImReady()).toBe(false) // an employer without a company account
  $uStore('userInfo.company_im', 'c1')
  expect(await ensureImReady()).toBe(true)
  expect(accounts()).toBe('u1 u1 c1')
})

test('signing out leaves pinned chats only', async () => {
  $uStore('im.topList', ['u7'])
  $uStore('im.nowRedStatus', [{ ...transferOrder, oid: '1', status: 1 }])
  $uStore('im.conversationProfile', { conversationID: 'C2Cu7' })
  await $imSdk.logout()
  expect(store.im).toMatchObject({ topList: ['u7'], nowRedStatus: [], isSdkReady: false })
  expect(store.im.conversationProfile).toEqual({})
})
