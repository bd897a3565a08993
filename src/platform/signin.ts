import type { Answer } from './answer'
import { callCloud } from './cloud'
import { decided, sandbox } from './sandbox'
import { has } from './shell'

export type Provider = 'weixin' | 'qq' | 'alipay' | 'tiktok' | 'ios'

/** Sign-in with accounts that the phone already has. A plain browser knows none. */
export const signin = {
  /** Whether this phone knows the way: the phone's own number, or an account at another service. */
  knows: (way: Provider | 'phone') => !!sandbox.phone || (way === 'weixin' && has('CapacitorWechat')),
  /**
   * The user's profile at another service; `code` proves it to the server. The phone app gets nothing else: the server
   * asks that service for the rest.
   */
  async profile(provider: Provider): Promise<Answer<typeof profile>> {
    if (sandbox.phone || provider !== 'weixin' || !has('CapacitorWechat'))
      return known((code) => ({ ...profile, openId: `${provider}-${code}`, unionId: code, code }))
    const { value: code, failed } = await (await import('./wechat')).wechat.code()
    return code ? { value: { ...profile, code } } : { failed }
  },
  /** Asks the carrier whose phone this is, in a window of its own; nothing when the user wants another way in. */
  oneTap: async (_look: { colour: string }) => known((phone) => ({ access_token: phone, openid: phone })),
  /** The phone number behind the carrier's answer. */
  async phoneNumber(proof: { access_token: string; openid: string }): Promise<Answer<string>> {
    const found = await callCloud('getPhoneNumber', proof, { code: -1, phoneNumber: '' })
    if (found?.code === 0 && found.phoneNumber) return { value: found.phoneNumber }
    return { failed: '获取本机手机号失败，请选择其他登录方式' }
  },
  /** A code, good for one call, by which the server recognises the user of a mini-program. */
  loginCode: async () => known((phone) => phone),
  /** A code by which the server recognises the user of the enterprise messenger. */
  workCode: async () => known((phone) => phone),
  /** A code by which the server learns that user's phone number; the user is asked first. */
  phoneCode: async () => known((phone) => phone),
}

const profile = { openId: '', unionId: '', code: '', nickName: '', avatarUrl: '', province: '', city: '' }

function known<T>(answer: (phone: string) => T): Answer<T> {
  if (!sandbox.phone) return { failed: '当前环境不支持此登录方式' }
  return decided(sandbox.signin ?? 'done', answer(sandbox.phone))
}
