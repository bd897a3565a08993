/** What pages in the side bar of the enterprise messenger ask of the chat beside them. */
import { getQw } from '@/api/qw'
import { reasonOf } from '@/common/lists/tries'
import { toast } from '@/common/popups/toasts'
import type { Answer } from '@/platform/answer'
import { device } from '@/platform/device'
import { type Registration, type WorkMessage, work } from '@/platform/work'

/** Each call registers anew, and holds the tickets no longer than it takes. */
async function asked<T>(call: (registration: Registration) => Promise<Answer<T>>): Promise<Answer<T>> {
  if (!work.inside) return { failed: '请在企业微信的聊天侧边栏中使用' }
  const { href } = location
  const reply = await getQw.getQwSdkSign({ url: encodeURIComponent(device.isApple ? href.split('#')[0]! : href) })
  if (reply.code !== 200) return { failed: reasonOf(reply) ?? '网络异常，请稍后重试' }
  const { appId, AgentId, jsapi_ticket, jsapi_ticket2 } = reply.result
  return call({ corpId: appId, agentId: AgentId, tickets: [jsapi_ticket, jsapi_ticket2] })
}

export const qwsdk = {
  /** Puts a message into the open chat, and says how that went; true once it is there. */
  async sendChatMessage(message: WorkMessage) {
    const { value = false, failed } = await asked((registration) => work.send(registration, message))
    if (value || failed) toast(failed ?? '分享成功')
    return value
  },
  /** Which customer it is with. */
  getCurExternalContact: () => asked(work.contact),
}
