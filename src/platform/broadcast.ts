import type { Answer } from './answer'
import { decided, sandbox } from './sandbox'

/** How the picture is made. Quality by its name, the others from 0 (off) to 9. */
export interface Levels {
  quality: 'SD' | 'HD' | 'FHD'
  beauty: number
  whiteness: number
}
const HEIGHTS = { SD: 480, HD: 720, FHD: 1080 }

/** Camera and microphone of the phone, and the way from there to the streaming network. */
export interface Studio {
  /** What the camera sees. */
  readonly picture: MediaStream
  /** Which way it looks; its own picture is shown as in a mirror. */
  readonly front: boolean
  flip(): Promise<Answer<true>>
  set(quality: Levels['quality']): Promise<unknown>
  /** Sends from now on, until it is paused or closed. */
  start(address: string): Promise<Answer<true>>
  close(): void
}

/** Opens camera and microphone. Fails when the user refuses, or where there are none. */
export async function openStudio(quality: Levels['quality']): Promise<Answer<Studio>> {
  let [picture, front] = [undefined as MediaStream | undefined, true]
  const close = () => {
    for (const track of picture?.getTracks() ?? []) track.stop()
  }
  async function open(toFront: boolean): Promise<Answer<true>> {
    close() // a phone opens one camera at a time
    try {
      const video = { facingMode: toFront ? 'user' : 'environment', height: { ideal: HEIGHTS[quality] } }
      picture = await navigator.mediaDevices.getUserMedia({ video, audio: true })
      front = toFront
      return { value: true }
    } catch {
      return { failed: '无法使用相机，请检查相机和录音权限' }
    }
  }
  const { failed } = await open(true)
  if (failed) return { failed }
  return {
    value: {
      get picture() {
        return picture!
      },
      get front() {
        return front
      },
      async flip() {
        const flipped = await open(!front)
        if (flipped.failed) await open(front)
        return flipped
      },
      async set(wanted) {
        quality = wanted
        const track = picture?.getVideoTracks()[0]
        await track?.applyConstraints({ height: { ideal: HEIGHTS[wanted] } }).catch(() => {}) // it stays as it was
      },
      // no browser and no web view speaks the network's language; in development the demo world shows a film
      start: async () =>
        __DEV_PAGES__ ? decided(sandbox.broadcast ?? 'done', true) : { failed: '手机暂不能开播，请使用 OBS' },
      close,
    },
  }
}
