/** What the phone itself does to the app: its back key, and links that open the app. Only the shell loads this. */
import { watch } from 'vue'
import { getOrder } from '@/api/order'
import { decodeAll } from '@/common/links'
import { CONSENT } from '@/common/session/consent'
import { after } from '@/domain/after'
import { open, stack } from '@/engine'
import { parse } from '@/engine/address'
import type { Engine } from '@/engine/engine'
import { onEdgeSwipe } from '@/engine/swipe'
import { call, hear } from '@/platform/phone'
import { shell } from '@/platform/shell'
import { uncover } from '@/platform/web-page'
import { routes } from '@/routes'
import { $uStore, store } from '@/store'

export function obeyKeys({ pressBack }: Engine) {
  if (shell!.getPlatform() === 'ios') onEdgeSwipe(pressBack)
  else hear('App.backButton', async () => (await pressBack()) || call('App', 'minimizeApp'))
}

/** Any other app may send a link: it never leads to a page that shows what the link itself names. */
const SHUT = /\/pages\/sub\/(webview|close)\//

/** The page of the app that a link opens. */
function pageOf(link: string) {
  const address = link.replace(/^https?:\/\/[^/]+|^\w+:\/(?=\/)/i, '')
  return parse(address).path in routes && !SHUT.test(decodeAll(address)) ? address : undefined
}

async function follow(link: string) {
  const address = pageOf(link)
  if (!address) return
  // the page that is still on its way stays below
  const ready = () => ![undefined, CONSENT].includes(stack().at(-1)?.path)
  if (!ready()) await new Promise<void>((resolve) => watch(ready, () => resolve(), { once: true }))
  void open(address)
  uncover()
}

/** So long after it was paid an order is still what the user looks for, in seconds. */
const RECENT = 30 * 60

/** Phones may end the app while the user pays in another one: then it starts anew, and leads to what has been paid. */
async function tellOfPayment() {
  const [{ name, since } = { name: '', since: 0 }, ...others] = store.unclearPayments
  const [, id] = /^order (\d+)$/.exec(name) ?? []
  if (!id) return
  const { code, result } = await getOrder.checkPaymentStatus.quietly({ id })
  if (code !== 200 || result.is_pay !== 1 || result.pay_time <= since) return // whoever pays it again is told, should the money come after all
  $uStore('unclearPayments', others)
  if (Date.now() / 1000 - result.pay_time < RECENT) void follow(`/pages/order/orderlist/orderlist?id=${id}`)
}

/**
 * The link that has started the app counts too. Phones tell of it twice, and once more whenever the page is loaded anew,
 * as the system does when it has ended that: this is remembered for as long as the app runs.
 */
export async function followLinks() {
  const heed = (url: string) => {
    sessionStorage.setItem(`followed ${url}`, '')
    void follow(url)
  }
  const { value } = await call('App', 'getLaunchUrl')
  let first = value?.url ?? ''
  if (sessionStorage.getItem(`followed ${first}`) !== null) first = ''
  if (pageOf(first)) heed(first)
  else void tellOfPayment() // a payment app may have started this one by a link of its own
  hear('App.appUrlOpen', ({ url }) => url === first || heed(url))
  await after(2000)
  first = ''
}
