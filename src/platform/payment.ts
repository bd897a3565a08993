import type { Answer } from './answer'
import { device } from './device'
import { sandbox } from './sandbox'
import { has, shell } from './shell'
import { signin } from './signin'

/** Where the app runs, as the cashier knows it: in the messenger's browser, as an app, in a browser, as a mini-program. */
export type PayType = '1' | '2' | '3' | '4'

export function payType(): PayType {
  const { platform, insideShell } = device
  if (insideShell) return '2'
  if (platform === 'browser') return '3'
  return platform === 'messenger' || platform === 'work' ? '1' : '4'
}

/** What the phone's payment is started with: an order text, or the parameters that the server has signed. */
export type PayOrder = string | Readonly<Record<string, string>>

/** The phone's own ways to pay. A plain browser has none. */
export const payment = {
  /**
   * Leaves the payment to another app. `unclear`: the user is back and nobody has said how it ended. That something is
   * paid only the server knows, once the provider has told it.
   */
  async start(provider: 'wxpay' | 'alipay', order: PayOrder): Promise<Answer<'paid' | 'unclear'>> {
    if (sandbox.pay) return sandbox.pay(provider, order)
    if (provider === 'wxpay' && typeof order !== 'string' && has('CapacitorWechat'))
      return (await import('./wechat')).wechat.pay(order)
    return { failed: '当前环境不支持此支付方式' }
  },
  /**
   * Opens a cashier on the web in the phone's own browser: from there the other payment apps can be reached. Settles when
   * the user is back.
   */
  async inBrowser(url: string): Promise<Answer<'unclear'>> {
    if (shell) return (await import('./web-page')).leaveFor(url)
    device.openOutside(url)
    return { value: 'unclear' }
  },
  /** Whether this phone can pay so, by the channel's name: the app for phones knows not every other app. */
  knows: ({ iden }: { iden: string }) =>
    !shell || !/^(wechat|alipay)_app$/.test(iden) || (iden === 'wechat_app' && has('CapacitorWechat')),
  /** A code by which the server recognises who pays, where that takes one. */
  payer: async () => (payType() === '4' ? (await signin.loginCode()).value : undefined),
}
