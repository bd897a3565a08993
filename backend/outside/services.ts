import { randomUUID } from 'node:crypto'
import { chatFiles } from '~/chat/files'
import { stream } from '~/live/stream'
import { places } from './places'
import { videos } from './videos'

/** Documents that lie here are shown by the browser itself. Nothing is fetched from anywhere else. */
function preview(request: Request) {
  const { searchParams } = new URL(request.url)
  const file = Buffer.from(searchParams.get('url') ?? '', 'base64').toString()
  if (!/^\/api\/upload\/[\w-]+\.pdf$/.test(file)) return new Response('Not found', { status: 404 })
  return new Response(null, { status: 302, headers: { location: file } })
}

/** The outside services that the app speaks to without the backend. */
export async function service(request: Request, path: string): Promise<Response | undefined> {
  if (path === '/cloud/getPhoneNumber') {
    const { access_token } = await request.json() // the sandbox lends the number itself as its proof
    return Response.json({ code: access_token ? 0 : 1, phoneNumber: access_token })
  }
  if (path === '/cloud/getFaceCertifyId') return Response.json({ certifyId: randomUUID() })
  if (path === '/cloud/getFaceResult') return Response.json({ errCode: 0, authState: 'SUCCESS' })
  if (path === '/onlinePreview') return preview(request)
  return (
    places(path, new URL(request.url).searchParams) ??
    (await chatFiles(request, path)) ??
    stream(request, path) ??
    videos(request, path)
  )
}
