import { randomUUID } from 'node:crypto'

const base64 = (record: object) => Buffer.from(JSON.stringify(record)).toString('base64')
const kept = new Map<string, Blob>()

/** What the app needs to store a video here, in the form of the cloud's video service. */
export function videoTicket(fileName: string) {
  const VideoId = randomUUID()
  const name = `video/${VideoId}${/\.\w+$/.exec(fileName)?.[0] ?? '.mp4'}`
  return { VideoId, UploadAuth: videoKey(), UploadAddress: base64({ Endpoint: '/api/video', FileName: name }) }
}
export const videoKey = () => base64({ AccessKeyId: 'demo', AccessKeySecret: 'demo', SecurityToken: 'demo' })

/** Stores a video until the backend restarts, and plays it. */
export async function videos(request: Request, path: string): Promise<Response | undefined> {
  if (path === '/video' && request.method === 'POST') {
    const form = await request.formData()
    const file = form.get('file')
    if (!(file instanceof File) || !form.get('Signature')) return new Response('', { status: 403 })
    kept.set(`/${form.get('key')}`, file)
    return new Response()
  }
  const video = kept.get(path)
  if (!video) return
  const still = new URL(request.url).searchParams.has('x-oss-process')
  return still ? Response.redirect(new URL('/api/photo/105.webp', request.url)) : new Response(video)
}
