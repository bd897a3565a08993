import { afterEach, expect, test, vi } from 'vitest'
import { getUser } from '@/api/user'
import { rsaEncrypt } from '@/common/forms/password'
import { moveClock } from '~/clock'
import { settingsOf } from '~/platform/settings'
import { pickUp } from '~/test-phone'
import { sentCodes } from './codes'
import { byName, type Member } from './members'

const encrypted = (password: string) => rsaEncrypt(password) || ''
const shopper = byName('13800138000') as Member
vi.spyOn(console, 'log').mockImplementation(() => {})
afterEach(() => moveClock(0))

const login = { username: '13800138000', quhao: '86' }
test.each([
  ['a wrong password', { ...login, password: encrypted('tavrin124') }, '密码错误'],
  ['a password in clear', { ...login, password: 'tavrin123' }, '密码已失效，请重新输入'],
  ['an unknown account', { ...login, username: '13800138001', password: encrypted('tavrin123') }, '账号不存在'],
])('%s signs nobody in', async (_, form, refusal) => {
  pickUp()
  expect((await getUser.usernameLogin(form)).result).toBe(refusal)
})

test('an encrypted password that somebody has copied is soon worth nothing', async () => {
  pickUp()
  const password = encrypted('tavrin123')
  expect((await getUser.usernameLogin({ ...login, password })).code).toBe(200)
  vi.useFakeTimers({ now: Date.now() + 3_600_000, toFake: ['Date'] })
  expect((await getUser.usernameLogin({ ...login, password })).code).toBe(500)
  vi.useRealTimers()
})

test('a code opens an account once, in time, and leads to a signed-in phone', async () => {
  pickUp()
  const tel = '15512345678'
  const ask = async () => (await getUser.userSendCode({ tel })).result as string
  const form = { username: tel, password: encrypted('abc123'), quhao: '86', nickname: '新人', tshare: '13800138000' }
  const register = (typed: { code: string; unicode: string }) => getUser.usernameRegister({ ...form, ...typed })
  const code = () => sentCodes[0]?.code ?? ''

  const late = await ask()
  expect(await ask()).toBe('获取验证码过于频繁，请稍后再试')
  moveClock(301)
  expect((await register({ code: code(), unicode: late })).result).toBe('验证码已过期，请重新获取')
  const unicode = await ask()
  expect((await register({ code: 'x', unicode })).result).toBe('验证码错误')
  const { result } = await register({ code: code(), unicode })
  expect(result).toMatchObject({ username: tel, nickname: '新人', tid: shopper.id })
  expect((await getUser.usernameChangePassword({ ...form, code: code(), unicode })).result).toBe('请先获取验证码')

  pickUp(result as Member)
  expect((await getUser.getUserInfo()).result).toMatchObject({ username: tel })
})

test('where the platform wants a referrer, nobody registers without one', async () => {
  pickUp()
  const setting = settingsOf('shop').find(({ iden }) => iden === 'reg_permission')!
  setting.value = '1'
  const form = {
    username: '15587654321',
    password: encrypted('abc123'),
    quhao: '86',
    nickname: '',
    code: '',
    unicode: '',
  }
  expect((await getUser.usernameRegister(form)).result).toBe('请填写推荐人帐号')
  setting.value = '0'
})

test("nobody takes another member's phone number", async () => {
  pickUp(shopper)
  const form = { tel: '13900139000', old_tel: '13800138000', quhao: '86' }
  expect((await getUser.sendUserBindPhoneCode2(form)).result).toBe('该手机号已绑定其他账号')
})
