import { randomUUID } from 'node:crypto'
import { refuse } from '~/core'

/** What the first bytes of a picture say about its kind. */
const KINDS: [type: string, start: RegExp][] = [
  ['png', /^\x89PNG/],
  ['jpeg', /^\xff\xd8\xff/],
  ['gif', /^GIF8/],
  ['webp', /^RIFF.{4}WEBP/s],
]
const LIMIT = 10 * 1024 * 1024
const kept = new Map<string, { type: string; file: Uint8Array<ArrayBuffer> }>()

/** Keeps a picture until the backend restarts; answers its path. */
export async function upload(request: Request) {
  if (Number(request.headers.get('content-length')) > LIMIT + 10_000) refuse('图片不能超过 10 MB')
  const sent = (await request.formData()).get('file')
  if (!(sent instanceof File)) refuse('请选择图片')
  const file = new Uint8Array(await sent.arrayBuffer())
  const start = String.fromCharCode(...file.subarray(0, 12))
  const [type] = KINDS.find(([, pattern]) => pattern.test(start)) ?? refuse('只能上传图片')
  const path = `upload/${randomUUID()}.${type}`
  kept.set(`/${path}`, { type, file })
  return path
}

export function uploaded(path: string) {
  const found = kept.get(path)
  return found && new Response(found.file, { headers: { 'content-type': `image/${found.type}` } })
}
