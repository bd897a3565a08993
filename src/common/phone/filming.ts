import { pickOne } from '@/common/popups/popups'
import { loading, toast } from '@/common/popups/toasts'
import { device } from '@/platform/device'
import { media } from '@/platform/media'

/** Seconds. */
const LONGEST_VIDEO = 60
/**
 * A video from the album, or a new one; nothing when the user turns back, or when it is too long, which is said. Only the
 * app for Android doesn't ask which.
 */
export async function pickVideo(): Promise<File | undefined> {
  const from = device.platform === 'android' ? await pickOne(['相册', '拍摄']) : 0
  if (from === undefined) return
  const { value: file } = await media.pickVideo(from === 1 ? 'camera' : undefined)
  if (!file || (await loading('加载中', secondsOf(file))) <= LONGEST_VIDEO) return file
  toast(`视频不能超过${LONGEST_VIDEO}秒`)
}

/** How long a video lasts; 0 when the phone can't tell. */
async function secondsOf(file: File) {
  const video = Object.assign(document.createElement('video'), { preload: 'metadata' })
  const address = URL.createObjectURL(file)
  await new Promise((resolve) => {
    video.onloadedmetadata = video.onerror = resolve
    setTimeout(resolve, 3000) // some phones load nothing before somebody plays it
    video.src = address
  })
  URL.revokeObjectURL(address)
  return Number.isFinite(video.duration) ? Math.round(video.duration) : 0
}
