/** The enterprise messenger. Beside a chat with a customer it shows the app, which can send into that chat. */
import { $configInfo } from '@/config'
import { type Answer, reason } from './answer'
import { device } from './device'
import { sandbox } from './sandbox'

/** `mediaid`: what the messenger calls a file that it has been given. */
export type WorkMessage =
  | { msgtype: 'text'; text: { content: string } }
  | { msgtype: 'image'; image: { mediaid: string } }
  | { msgtype: 'file'; file: { mediaid: string } }
  | { msgtype: 'video'; video: { mediaid: string } }
  | { msgtype: 'miniprogram'; miniprogram: { appid: string; title: string; imgUrl: string; page: string } }
  | { msgtype: 'news'; news: { title: string; imgUrl: string; desc: string; link: string } }

/** What a page may do there, by the names that the messenger has for it. */
type Right = 'sendChatMessage' | 'getCurExternalContact' | 'checkJsApi' | 'getContext'
const RIGHTS: Right[] = ['sendChatMessage', 'getCurExternalContact', 'checkJsApi', 'getContext']

/** With what a page registers: who the enterprise and its app are, and a ticket of each to sign with. */
export interface Registration {
  corpId: string
  agentId: string
  tickets: [corp: string, agent: string]
}

type Ends<T> = { success(value: T): void; fail(fault?: { errMsg?: string }): void; cancel(): void }
interface Client {
  register(
    who: { corpId: string; agentId: string; jsApiList: Right[] } & Record<
      'getConfigSignature' | 'getAgentConfigSignature',
      () => Promise<Signature>
    > &
      Record<'onConfigFail' | 'onAgentConfigFail', (fault?: { errMsg?: string }) => void>,
  ): void
  checkJsApi(asked: { jsApiList: Right[] } & Ends<unknown>): void
  sendChatMessage(message: WorkMessage & { enterChat: true } & Ends<unknown>): void
  getCurExternalContact(ends: Ends<{ err_msg?: string; userId: string }>): void
}

/** Longer than the messenger takes to look at a signature; outside of it nobody ever answers. */
const PATIENCE = 10_000

export const work = {
  /** Whether the app stands in the enterprise messenger. */
  get inside() {
    return device.platform === 'work' || /wxwork/i.test(navigator.userAgent)
  },

  /** The customer whose chat is open, by the messenger's own id. */
  async contact(registration: Registration): Promise<Answer<string>> {
    if (device.platform === 'work') return { value: sandbox.contact ?? '' }
    const { value: client, failed } = await enter(registration, ['getCurExternalContact'])
    if (!client) return { failed }
    const fault = '获取当前外部联系人userid失败'
    const found = await answer(fault, client.getCurExternalContact.bind(client))
    return found.value?.userId ? { value: found.value.userId } : { failed: found.failed ?? fault }
  },

  /** Puts a message into the open chat; the user may still turn back there. */
  async send(registration: Registration, message: WorkMessage): Promise<Answer<true>> {
    if (device.platform === 'work') {
      sandbox.say?.(message)
      return { value: true }
    }
    const { value: client, failed } = await enter(registration, ['sendChatMessage', 'getContext'])
    if (!client) return { failed }
    const sent = await answer<unknown>('分享消息失败', (ends) =>
      client.sendChatMessage({ enterChat: true, ...message, ...ends }),
    )
    return 'value' in sent ? { value: true } : { failed: sent.failed }
  },
}

/** How a call to the messenger ends; `fault` is said where it gives no reason. */
const answer = <T>(fault: string, call: (ends: Ends<T>) => void) =>
  new Promise<Answer<T>>((resolve) =>
    call({
      success: (value) => resolve({ value }),
      fail: (why) => resolve({ failed: why?.errMsg || fault }),
      cancel: () => resolve({}),
    }),
  )

/** Registers the page, which counts for what is asked next, and makes sure that it has the rights. */
async function enter(registration: Registration, rights: Right[]): Promise<Answer<Client>> {
  const { corpId, agentId, tickets } = registration
  try {
    const client = await load()
    // the messenger keeps what it is given here until the next time: the signatures, never the tickets
    const [corp, agent] = await Promise.all(tickets.map((ticket) => sign(ticket, location.href)))
    const checked = await Promise.race([
      answer('无权限', (ends) => {
        client.register({
          ...{ corpId, agentId, jsApiList: RIGHTS },
          getConfigSignature: async () => corp!,
          getAgentConfigSignature: async () => agent!,
          ...{ onConfigFail: ends.fail, onAgentConfigFail: ends.fail },
        })
        client.checkJsApi({ jsApiList: rights, ...ends })
      }),
      new Promise<Answer<never>>((resolve) => setTimeout(resolve, PATIENCE, { failed: '企业微信没有响应' })),
    ])
    return 'value' in checked ? { value: client } : { failed: checked.failed ?? '无权限' }
  } catch (error) {
    return { failed: reason(error) }
  }
}

interface Signature {
  nonceStr: string
  timestamp: number
  signature: string
}
/** The messenger's own formula for web pages; an address counts without what follows its "#". */
export async function sign(
  ticket: string,
  address: string,
  nonceStr: string = crypto.randomUUID(),
  timestamp = Math.floor(Date.now() / 1000),
): Promise<Signature> {
  const [url] = address.split('#')
  const text = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${url}`
  const sum = new Uint8Array(await crypto.subtle.digest('SHA-1', new TextEncoder().encode(text)))
  const signature = Array.from(sum, (byte) => byte.toString(16).padStart(2, '0')).join('')
  return { nonceStr, timestamp, signature }
}

let loading: Promise<Client> | undefined
function load() {
  loading ??= new Promise<Client>((resolve, reject) => {
    const script = Object.assign(document.createElement('script'), { src: $configInfo.work.script })
    const fail = () => {
      script.remove()
      loading = undefined // the next call tries again
      reject(new Error('企业微信组件加载失败，请重试'))
    }
    script.onload = () => {
      const { ww } = globalThis as { ww?: Client }
      if (ww) resolve(ww)
      else fail()
    }
    script.onerror = fail
    document.head.append(script)
  })
  return loading
}
