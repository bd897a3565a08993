import { type Answer, reason } from './answer'
import { decided, sandbox } from './sandbox'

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
  /** Sends a link to a chat of the messenger, to its moments or to QQ. A browser offers all the apps of the phone. */
  async send(_to: 'chat' | 'moments' | 'qq', { title, summary, url }: Shared): Promise<Answer<true>> {
    if (sandbox.share) return decided(sandbox.share, true)
    if (!navigator.share) return { failed: '当前浏览器不支持分享，请复制链接' }
    try {
      await navigator.share({ title, text: summary, url })
      return { value: true }
    } catch (error) {
      return (error as Error).name === 'AbortError' ? {} : { failed: reason(error) }
    }
  },
}
