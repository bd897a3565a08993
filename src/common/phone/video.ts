import { getConfig } from '@/api/config'
import { loading, toast } from '@/common/popups/toasts'
import { $configInfo, baseUrl } from '@/config'
import { md5 } from '@/domain/md5'
import { top } from '@/engine'
import type { Answer } from '@/platform/answer'
import { video } from '@/platform/video'
import { pickVideo } from './filming'

const { pushHost, playHost, pushKey, playKey } = $configInfo.stream
const VALID = 3 * 3600

/** Path with the signature that the streaming network asks for. */
function signed(path: string, key: string) {
  const until = Math.floor(Date.now() / 1000) + VALID
  return `${path}?auth_key=${until}-0-0-${md5(`${path}-${until}-0-0-${key}`)}`
}

/** Where a live stream is sent to. */
export const pushUrl = (stream: string | number, app: string) =>
  `rtmp://${pushHost}${signed(`/${app}/${stream}`, pushKey)}`

/** Where a live stream is watched, over HLS; in development by the app's own backend. */
export const playUrl = (stream: string | number, app: string) =>
  `${playHost ? `https://${playHost}` : baseUrl}${signed(`/${app}/${stream}.m3u8`, playKey)}`

/**
 * The user picks or records a video, and it is stored at the video service. The paths given are relative to the shop's
 * `video_url`. Nothing when there is none; leaving the page stops the upload.
 */
export async function chooseVideoUpload() {
  const file = await pickVideo()
  if (!file) return undefined
  const left = new AbortController()
  void top()?.closed.then(() => left.abort())
  const { value: stored, failed } = await loading('文件上传中', (say) => store(file, left.signal, say))
  if (!stored) return void toast(failed ?? '已暂停上传')
  toast({ title: '上传成功', icon: 'success', duration: 2000 })
  return {
    video_id: stored.id,
    video: `/${stored.name}`,
    /** The frame at the first second. */
    video_piclink: `/${stored.name}?x-oss-process=video/snapshot,t_1000,f_jpg`,
  }
}

async function store(
  file: File,
  stop: AbortSignal,
  say: (text: string) => void,
): Promise<Answer<{ id: string; name: string }>> {
  const title = file.name || `${Date.now()}Video.mp4`
  const ticket = await getConfig.getAliyunVideoToken.quietly({ Action: 'CreateUploadVideo', title, fileName: title })
  if (ticket.code !== 200) return { failed: '上传失败' }
  const id = ticket.result.VideoId
  const { value: name, failed } = await video.upload(file, ticket.result, {
    stop,
    progress: (part) => say(`文件上传中${Math.ceil(part * 100)}%`),
    async renew() {
      const reply = await getConfig.getAliyunVideoRefresh.quietly({ Action: 'RefreshUploadVideo', VideoId: id })
      return reply.code === 200 ? reply.result.UploadAuth : ''
    },
  })
  return name ? { value: { id, name } } : { failed }
}
