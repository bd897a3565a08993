/** Pictures, sounds and videos of this phone on their way into chats. */
import { type Content, connected } from '@/platform/messaging'

/** A file that is uploaded once, whoever it goes to. */
export interface Enclosure {
  /** As it is shown here meanwhile. */
  readonly local: Content
  /** Uploads what hasn't been, and gives what is sent. */
  stored(told: (share: number) => void): Promise<Content>
}

/** `describe` makes the message from the addresses of the files; the progress is that of the first. */
function enclose(files: Blob[], describe: (...addresses: string[]) => Content): Enclosure {
  let storing: Promise<Content> | undefined
  async function store(told: (share: number) => void) {
    const client = connected()
    return describe(...(await Promise.all(files.map((file, i) => client.upload(file, i ? undefined : told)))))
  }
  return {
    local: describe(...files.map((file) => URL.createObjectURL(file))),
    async stored(told) {
      storing ??= store(told)
      try {
        return await storing
      } catch (error) {
        storing = undefined
        throw error
      }
    },
  }
}

/** Its size travels along, so that it has its place before it is loaded. */
export async function pictureOf(file: Blob): Promise<Enclosure> {
  const { width, height } = await sizeOf(file)
  return enclose([file], (url) => ({
    type: 'image',
    payload: { imageInfoArray: [{ url, imageUrl: url, width, height }] },
  }))
}
async function sizeOf(file: Blob) {
  const picture = new Image()
  const address = URL.createObjectURL(file)
  picture.src = address
  await picture.decode().catch(() => {}) // then it is drawn as a square
  URL.revokeObjectURL(address)
  return { width: picture.naturalWidth || 300, height: picture.naturalHeight || 300 }
}

export const soundOf = (file: Blob, second: number) =>
  enclose([file], (url) => ({ type: 'audio', payload: { url, second } }))

/** With its first frame as a still, where the phone can draw one. */
export async function videoOf(file: Blob): Promise<Enclosure> {
  const { still, width, height, second } = await firstFrame(file)
  return enclose(still ? [file, still] : [file], (videoUrl, thumbUrl = '') => ({
    type: 'video',
    payload: { videoUrl, thumbUrl, snapshotWidth: width, snapshotHeight: height, videoSecond: second },
  }))
}
async function firstFrame(file: Blob) {
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, preload: 'auto' })
  const address = URL.createObjectURL(file)
  const seen = new Promise((resolve) => {
    video.onloadeddata = video.onerror = resolve
    setTimeout(resolve, 3000) // some phones load nothing before somebody plays it
  })
  video.src = address
  await seen
  const { videoWidth: width, videoHeight: height, duration } = video
  const still = width ? await drawn(video, width, height) : null
  URL.revokeObjectURL(address)
  return { still, width: width || 300, height: height || 300, second: Math.round(duration) || 0 }
}
function drawn(video: HTMLVideoElement, width: number, height: number) {
  const scale = Math.min(1, 720 / width)
  const canvas = Object.assign(document.createElement('canvas'), { width: width * scale, height: height * scale })
  canvas.getContext('2d')?.drawImage(video, 0, 0, canvas.width, canvas.height)
  return new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
}
