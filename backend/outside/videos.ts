import { randomUUID } from 'node:crypto'
import { refuse } from '~/core'
import { sentFile, sentForm } from './uploads'

const TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['m4v', 'video/mp4'],
  ['mov', 'video/quicktime'],
  ['webm', 'video/webm'],
  ['3gp', 'video/3gpp'],
])

const base64 = (record: object) => Buffer.from(JSON.stringify(record)).toString('base64')
/** Every name that has been given out, with the video once it is there. */
const issued = new Map<string, { type: string; video?: File }>()

/** What the app needs to store a video here, in the form of the cloud's video service. */
export function videoTicket(fileName: string) {
  const [, ending = 'mp4'] = /\.(\w+)$/.exec(fileName.toLowerCase()) ?? []
  const type = TYPES.get(ending) ?? refuse('只能上传视频')
  const VideoId = randomUUID()
  const name = `video/${VideoId}.${ending}`
  issued.set(`/${name}`, { type })
  return { VideoId, UploadAuth: videoKey(), UploadAddress: base64({ Endpoint: '/api/video', FileName: name }) }
}
export const videoKey = () => base64({ AccessKeyId: 'demo', AccessKeySecret: 'demo', SecurityToken: 'demo' })

/** Stores a video until the backend restarts, and plays it. */
export async function videos(request: Request, path: string): Promise<Response | undefined> {
  if (path === '/video' && request.method === 'POST') {
    const form = await sentForm(request, 200)
    if (!form) return new Response('', { status: 413 })
    const place = issued.get(`/${form.get('key')}`)
    const file = form.get('file')
    if (!place || place.video || !(file instanceof File) || !form.get('Signature'))
      return new Response('', { status: 403 })
    place.video = file
    return new Response()
  }
  const { type = '', video } = issued.get(path) ?? {}
  if (!video) return
  const still = new URL(request.url).searchParams.has('x-oss-process')
  return still ? Response.redirect(new URL('/api/photo/105.webp', request.url)) : sentFile(video, type, request)
}
