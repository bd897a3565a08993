import { computed } from 'vue'
import type { loginConfig } from '@/api/config'
import { getUser } from '@/api/user'
import { useForm } from '@/common/forms/form'
import { type Check, useSubmit } from '@/common/forms/submits'
import { loading, toast } from '@/common/popups/toasts'
import { type Provider, signin } from '@/platform/signin'
import { useLogin } from './login'

/** Another service whose users may come in. */
interface Outside {
  provider: Provider
  /** The switch by which the platform offers it. */
  on: keyof typeof loginConfig
  /** The server knows no way in with the others. */
  enter?: typeof getUser.appWxLogin
  text: string
  icon: string
  colour: string
}
const OUTSIDE: Outside[] = [
  {
    provider: 'ios',
    on: 'is_app_Apple_login',
    text: 'Apple登录',
    icon: 'icon-[mingcute--apple-fill]',
    colour: '#1a1a1a',
  },
  {
    provider: 'tiktok',
    on: 'is_app_douyin_login',
    enter: getUser.toutiaoLogin,
    text: '抖音登录',
    icon: 'icon-[mingcute--tiktok-fill]',
    colour: '#1a1a1a',
  },
  { provider: 'qq', on: 'is_app_qq_login', text: 'QQ登录', icon: 'icon-[mingcute--qq-fill]', colour: '#0099ff' },
  {
    provider: 'alipay',
    on: 'is_app_zfb_login',
    enter: getUser.alipayLogin,
    text: '支付宝登录',
    icon: 'icon-[mingcute--alipay-fill]',
    colour: '#1677ff',
  },
  {
    provider: 'weixin',
    on: 'is_app_wx_login',
    enter: getUser.appWxLogin,
    text: '微信登录',
    icon: 'icon-[mingcute--wechat-fill]',
    colour: '#07b955',
  },
]

/** The ways in with an account that the phone already has at another service. */
export function useOutside(agreed: () => Check) {
  const { channel, complete, config, known } = useLogin()
  useForm().pending.add(known)
  const offered = computed(() =>
    OUTSIDE.filter(({ on, provider }) => config.record[on] === 1 && signin.knows(provider)),
  )

  async function login({ provider, enter }: Outside) {
    if (!enter) return void toast('暂不支持此登录方式，请选择其他方式')
    const { value: profile, failed } = await signin.profile(provider)
    if (!profile) return void (failed && toast(failed))
    const { openId: openid, unionId: unionid, nickName: nickname, avatarUrl: headimgurl, ...rest } = profile
    return enter({ openid, unionid, nickname, headimgurl, ...rest, channel })
  }

  return {
    offered,
    login: useSubmit((outside: Outside) => ({
      checks: [agreed()],
      send: () => loading('登录中', login(outside)),
      next: complete,
    })),
  }
}
