import { sandbox } from './sandbox'
import { call, shell } from './shell'

/**
 * `ios` and `android` are the app in its native shell. The others stand inside other apps: in the messenger as a
 * mini-program or in its browser, in the enterprise messenger, and as mini-programs of Douyin and Alipay.
 */
export type Platform = 'browser' | 'ios' | 'android' | 'mini-program' | 'messenger' | 'work' | 'douyin' | 'alipay'
export type Network = 'none' | 'wifi' | 'cellular' | 'unknown'

/** The phone itself. */
export const device = {
  get platform(): Platform {
    return sandbox.platform ?? shell?.getPlatform() ?? 'browser'
  },
  get insideShell() {
    return this.platform === 'ios' || this.platform === 'android'
  },
  /** Whether the messenger's own browser shows the app, also where that plays no platform. */
  get inMessenger() {
    return this.platform === 'messenger' || /micromessenger/i.test(navigator.userAgent)
  },
  /** Whether it is an iPhone or iPad, also one that shows the app in its browser. */
  get isApple() {
    return this.platform === 'ios' || /iP(hone|ad|od)/.test(navigator.userAgent)
  },
  /** The `controlslist` of a film: the shell for Android ends an element's own full screen at once. */
  get filmControls() {
    return this.platform === 'android' ? 'nofullscreen' : undefined
  },
  /** The kind of network at this moment. */
  async network(): Promise<Network> {
    if (sandbox.network) return sandbox.network
    if (shell) return (await call('Network', 'getStatus')).value?.connectionType ?? 'unknown'
    if (!navigator.onLine) return 'none'
    if (sandbox.wifi) return 'wifi'
    const { type } = (navigator as { connection?: { type?: string } }).connection ?? {}
    return type === 'wifi' || type === 'cellular' ? type : 'unknown'
  },
  /** The number on the app's icon; 0 removes it. */
  async badge(count: number) {
    if (shell) await call('Badge', 'set', { count })
    else await navigator.setAppBadge?.(count).catch(() => undefined) // only installed apps have an icon
  },
  /** Puts a text on the clipboard; false when the phone refuses. */
  async copy(text: string) {
    if (shell) return !!(await call('Clipboard', 'write', { string: text })).value
    try {
      await navigator.clipboard.writeText(text)
      return true
    } catch {
      return copyMarked(text)
    }
  },
  /** Opens an address of the web or of an app store outside the app. */
  openOutside(address: string) {
    // an iPhone's web view opens nothing by itself once the user's tap is some time ago
    if (shell && /^https?:/i.test(address)) void call('InAppBrowser', 'openInExternalBrowser', { url: address })
    else if (/^(https?|market|itms[\w-]*):/i.test(address)) window.open(address, '_blank', 'noopener')
  },
  /** Closes the app. A browser keeps its window, which goes blank. */
  exit() {
    if (shell) void call('App', 'exitApp')
    else location.replace('about:blank')
  },
  /** Opens the phone's dialler. */
  call(number: string) {
    location.href = `tel:${number.replace(/[^\d+*#,-]/g, '')}`
  },
}

/** The old way: browsers inside other apps often know no other. */
function copyMarked(text: string) {
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  field.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}
