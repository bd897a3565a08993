/** Pictures, sounds and videos sent in chats. */
import { randomUUID } from 'node:crypto'
import { sentFile, sentForm } from '~/outside/uploads'
import { isKnown } from './online'

/** What a browser shows or plays, and nothing that it would run. */
const KINDS = /^(image\/(png|jpeg|gif|webp)|audio\/(webm|mp4|ogg|aac|mpeg|wav)|video\/(mp4|webm|quicktime|3gpp))\b/
const kept = new Map<string, { type: string; file: File }>()

/** Keeps a file until the backend restarts, and gives it to whoever knows its address. */
export async function chatFiles(request: Request, path: string): Promise<Response | undefined> {
  if (path === '/im/file' && request.method === 'POST') {
    const form = await sentForm(request, 100)
    if (!form) return new Response('文件不能超过 100 MB', { status: 413 })
    const file = form.get('file')
    const account = String(form.get('account'))
    if (!isKnown(account, String(form.get('signature')))) return new Response('请先登录聊天帐号', { status: 403 })
    const [type] = (file instanceof File && KINDS.exec(file.type)) || []
    if (!type) return new Response('不支持的文件类型', { status: 415 })
    const id = `/im/file/${randomUUID()}`
    kept.set(id, { type, file: file as File })
    return new Response(`${new URL(request.url).pathname}${id.slice('/im/file'.length)}`)
  }
  const found = kept.get(path)
  return found && sentFile(found.file, found.type, request)
}
