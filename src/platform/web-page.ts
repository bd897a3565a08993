import type { Answer } from './answer'
import { call, hear } from './phone'

/**
 * Shows a web page in a web view of its own, over the app and always with its bar: a foreign page inside the app could
 * call the phone. Settles when the user has closed it.
 */
export async function browse(url: string): Promise<Answer<true>> {
  const end = new Promise<void>((resolve) => {
    closed = resolve
  })
  const listener = hear('InAppBrowser.browserClosed', () => closed?.())
  const { failed } = await call('InAppBrowser', 'openInWebView', { url, options: LOOK })
  if (!failed) await end
  listener.remove()
  closed = undefined
  return failed ? { failed } : { value: true }
}
let closed: (() => void) | undefined

/** The app itself is wanted: takes away the web page that lies over it, if there is one. */
export function uncover() {
  if (!closed) return
  void call('InAppBrowser', 'close')
  closed()
}

/** Who is still here after this time hasn't left: the phone shows the browser beside the app. */
const LEAVING = 3000

/** Opens a web page in the phone's own browser, which can start other apps. Settles when the user is back. */
export const leaveFor = (url: string) =>
  new Promise<Answer<'unclear'>>((resolve) => {
    const listening = new AbortController()
    const end = (answer: Answer<'unclear'>) => {
      listening.abort()
      resolve(answer)
    }
    let left = false
    const look = () => {
      if (document.hidden) left = true
      else if (left) end({ value: 'unclear' })
    }
    document.addEventListener('visibilitychange', look, listening)
    setTimeout(() => left || end({ value: 'unclear' }), LEAVING)
    void call('InAppBrowser', 'openInExternalBrowser', { url }).then(
      ({ failed }) => failed && !left && end({ failed: '无法打开浏览器，请选择其他支付方式' }),
    )
  })

/** All of them: the phone knows no values of its own. */
const LOOK = {
  showURL: true,
  showToolbar: true,
  clearCache: false,
  clearSessionCache: false,
  mediaPlaybackRequiresUserAction: false,
  closeButtonText: '关闭',
  toolbarPosition: 0,
  showNavigationButtons: true,
  leftToRight: false,
  android: { allowZoom: false, hardwareBack: true, pauseMedia: true, isIsolated: true },
  iOS: {
    allowOverScroll: true,
    enableViewportScale: false,
    allowInLineMediaPlayback: true,
    surpressIncrementalRendering: false,
    viewStyle: 2,
    animationEffect: 2,
    allowsBackForwardNavigationGestures: true,
  },
}
