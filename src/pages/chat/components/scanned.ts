/** Codes that lead into the app. */
import { gotoLink, HOME } from '@/common/links'
import { callScan } from '@/common/phone/scanning'
import { toast } from '@/common/popups/toasts'
import { store } from '@/store'

/** These are also understood without an address before them. */
const BARE = /^\/pages\/chat\/wechat\/(usercard|groupcard|transaction)(\?|$)/

/** The page that a code leads to, if it is one of the shop's. */
export function pageIn(code: string, shop: string): string | undefined {
  if (BARE.test(code)) return code
  const [link, front] = [plain(code), plain(shop).replace(/\/$/, '')]
  const page = link.slice(front.length)
  // a longer name of a host begins with the shop's, too
  if (!front || !link.startsWith(front) || !/^([/?#]|$)/.test(page)) return undefined
  return page.length > 1 ? page : HOME
}

/** A web address as browsers understand it. */
function plain(text: string) {
  try {
    return new URL(text).href
  } catch {
    return ''
  }
}

export async function openScanned() {
  const code = await callScan()
  if (!code) return
  const page = pageIn(code.trim(), store.baseConfig.shop.wx_mobile_web)
  if (page) gotoLink(page)
  else toast('识别失败')
}
