import type { Answer } from './answer'
import { sandbox } from './sandbox'
import { has, shell } from './shell'

export interface PushMessage {
  title: string
  content: string
  /** What the sender attached; `page` is the link that it opens. */
  payload?: { page?: string }
}
export type PushListener = (kind: 'receive' | 'click', message: PushMessage) => void

/**
 * Messages from the server that reach the phone while the app rests: in the app for iPhones, with an account of the
 * operator. Elsewhere none come, but a browser can show notes of the app's own.
 */
export const push = {
  /** The name by which the server reaches this phone. */
  async clientId(): Promise<Answer<string>> {
    if (sandbox.push) return { value: 'sandbox' }
    if (!has('PushNotifications')) return { failed: '当前环境不支持消息推送' }
    return (await import('./notes')).clientId()
  },
  listen(run: PushListener) {
    clicked = run
    if (shell) void import('./notes').then(({ listen }) => listen(run))
    else sandbox.push = run
  },
  /** Shows a message among the phone's notifications. */
  async notify(message: PushMessage) {
    if (shell) return (await import('./notes')).notify(message)
    if (!('Notification' in window) || (await Notification.requestPermission()) !== 'granted') return
    try {
      const note = new Notification(message.title, { body: message.content })
      note.onclick = () => clicked?.('click', message)
    } catch {
      // some browsers of phones have the name but not the thing
    }
  },
  /** Takes away what the phone still shows: it was for whoever was signed in. */
  async clear() {
    if (shell) (await import('./notes')).clear()
  },
}
let clicked: PushListener | undefined
