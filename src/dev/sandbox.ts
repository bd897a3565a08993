/** Decides what a plain browser cannot know: by a panel at the edge of the screen, and by tests through `__sandbox`. */
import { createApp, reactive, watch } from 'vue'
import { type Sandbox, sandbox } from '@/platform/sandbox'
import { shell } from '@/platform/shell'
import SandboxPanel from './sandbox-panel.vue'

declare global {
  interface Window {
    /** Kept until the tab is closed; the platform counts from the next reload on. */
    __sandbox: Sandbox
  }
}

const NAME = 'sandbox'
/** Where the staff of the demo world clock in. */
export const OFFICE = { ssid: 'Tavrin-Office', bssid: '02:15:4a:7f:30:c1' }

/** In the middle of the demo world, with the phone of its first member. */
const usual: Sandbox = {
  wifi: OFFICE,
  position: { latitude: 30.3206, longitude: 120.1387 },
  phone: '13800138000',
  signin: 'done',
  payment: 'paid',
  contact: '15400000007',
}

/** Plays the payment apps and their provider, which tells the backend; how the app itself hears of it is another thing. */
const pay: Sandbox['pay'] = async (_provider, order) => {
  const { payment = 'paid' } = sandbox
  const notice = () => fetch('/api/dev/pay', { method: 'POST', body: JSON.stringify(order) })
  if (payment === 'paid') await notice()
  if (payment === 'silent') setTimeout(notice, 1000)
  if (payment === 'cancelled') return {}
  return { value: payment === 'paid' ? 'paid' : 'unclear' }
}

const say: Sandbox['say'] = (message) => {
  window.__sandbox.said = [message, ...(sandbox.said ?? [])].slice(0, 5)
}

export function openSandbox() {
  if (shell) return // there the phone itself answers
  Object.assign(sandbox, JSON.parse(sessionStorage.getItem(NAME) ?? 'null') ?? usual, { pay, say })
  window.__sandbox = reactive(sandbox)
  watch(window.__sandbox, (now) => sessionStorage.setItem(NAME, JSON.stringify(now)), { flush: 'sync' })
  if (navigator.webdriver) return // a test or a picture: the panel would be in the way
  createApp(SandboxPanel).mount(document.body.appendChild(document.createElement('aside')))
}
