import { type Answer, reason } from './answer'
import { decided, sandbox } from './sandbox'
import { shell } from './shell'

export interface Shared {
  title: string
  summary: string
  /** Address of a picture. */
  piclink: string
  url: string
}

/** What a shell sends that has a share button of its own, as mini-programs do. */
interface ShareCard {
  title: string
  /** Path and query of the page. */
  path: string
  imageUrl: string
}

export const share = {
  /** Such a shell asks here what to share; the app sets it. */
  card: undefined as (() => ShareCard) | undefined,
  /**
   * Sends a link to a chat of the messenger, to its moments or to QQ. Where the phone's app doesn't know that one, it
   * offers all the apps of the phone, as a browser does.
   */
  async send(to: 'chat' | 'moments' | 'qq', link: Shared): Promise<Answer<true>> {
    if (sandbox.share) return decided(sandbox.share, true)
    if (shell) return (await import('./sending')).send(to, link)
    if (!navigator.share) return { failed: '当前浏览器不支持分享，请复制链接' }
    try {
      const { title, summary: text, url } = link
      await navigator.share({ title, text, url })
      return { value: true }
    } catch (error) {
      return (error as Error).name === 'AbortError' ? {} : { failed: reason(error) }
    }
  },
}
