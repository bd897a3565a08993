import { randomUUID } from 'node:crypto'
import { refuse } from '~/core'

/**
 * The form that a request carries; nothing when it has more megabytes than allowed. They are counted while it arrives, since
 * what a sender says of it proves nothing.
 */
export async function sentForm(request: Request, limit: number) {
  const parts: Uint8Array<ArrayBuffer>[] = []
  let size = 0
  for await (const part of request.body ?? []) {
    size += part.length
    if (size > limit * 1024 * 1024) return undefined
    parts.push(part)
  }
  const headers = { 'content-type': request.headers.get('content-type') ?? '' }
  return new Response(new Blob(parts), { headers }).formData()
}

/**
 * A file that somebody has sent, as what it was taken for and nothing else. For a request that wants a part, that part:
 * iPhones play nothing else.
 */
export function sentFile(file: Blob, type: string, request?: Request) {
  const headers = { 'content-type': type, 'x-content-type-options': 'nosniff', 'accept-ranges': 'bytes' }
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request?.headers.get('range') ?? '') ?? []
  if (!first) return new Response(file, { headers })
  const from = Number(first)
  const to = Math.min(Number(last || file.size), file.size - 1)
  const range = { 'content-range': `bytes ${from > to ? '*' : `${from}-${to}`}/${file.size}` }
  return from > to
    ? new Response('', { status: 416, headers: range })
    : new Response(file.slice(from, to + 1), { status: 206, headers: { ...headers, ...range } })
}

/** What the first bytes of a picture say about its kind. */
const KINDS: [type: string, start: RegExp][] = [
  ['png', /^\x89PNG/],
  ['jpeg', /^\xff\xd8\xff/],
  ['gif', /^GIF8/],
  ['webp', /^RIFF.{4}WEBP/s],
]
const kept = new Map<string, { type: string; file: Blob }>()
/** Keeps a file until the backend restarts; answers its path, which nobody can guess. */
export function keep(file: Blob, type: string, ending: string) {
  const path = `upload/${randomUUID()}.${ending}`
  kept.set(`/${path}`, { type, file })
  return path
}

/** Keeps a picture that somebody sends. */
export async function upload(request: Request) {
  const form = (await sentForm(request, 10)) ?? refuse('图片不能超过 10 MB')
  const sent = form.get('file')
  if (!(sent instanceof File)) refuse('请选择图片')
  const file = new Uint8Array(await sent.arrayBuffer())
  const start = String.fromCharCode(...file.subarray(0, 12))
  const [type] = KINDS.find(([, pattern]) => pattern.test(start)) ?? refuse('只能上传图片')
  return keep(new Blob([file]), `image/${type}`, type)
}

export function uploaded(path: string) {
  const found = kept.get(path)
  return found && sentFile(found.file, found.type)
}
