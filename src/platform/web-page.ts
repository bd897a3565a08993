import type { Answer } from './answer'
import { call, hear } from './phone'

/**
 * Shows a web page in a web view of its own, over the app and always with its bar: a foreign page inside the app could
 * call the phone. Settles when the user has closed it.
 */
export async function browse(url: string): Promise<Answer<true>> {
  let closed = () => {}
  const end = new Promise<void>((resolve) => {
    closed = resolve
  })
  const listener = hear('InAppBrowser.browserClosed', () => closed())
  const { failed } = await call('InAppBrowser', 'openInWebView', { url, options: LOOK })
  if (!failed) await end
  listener.remove()
  return failed ? { failed } : { value: true }
}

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
