import { readFile } from 'node:fs/promises'
import { signature } from '@/api/request'
import { type Call, endpoint, Full, Refusal } from './core'
import { memberOf } from './members'
import { data } from './seed'

export const SIGN_FRAME = '|'

// each file of answers loads by itself, so that a broken one stops no other
for (const [file, load] of Object.entries(import.meta.glob('./answers/*.ts')))
  await load().catch((error) => console.error(`${file} does not load:`, error))

export async function handle(request: Request): Promise<Response> {
  const url = new URL(request.url)
  const path = url.pathname.replace(/^\/api/, '')
  const found = endpoint(path)
  if (found) return Response.json(await answer(request, url, path))
  if (/^\/[\w-]+\/[\w-]+\.webp$/.test(path))
    try {
      const picture = await readFile(new URL(`pictures${path}`, data))
      return new Response(picture, { headers: { 'content-type': 'image/webp', 'cache-control': 'max-age=86400' } })
    } catch {}
  return new Response('not found', { status: 404 })
}

async function answer(request: Request, url: URL, path: string) {
  const params = Object.fromEntries(request.method === 'GET' ? url.searchParams : await request.formData()) as Record<
    string,
    string
  >
  const uid = request.headers.get('uid') ?? ''
  const user = memberOf(uid)
  const timestamp = request.headers.get('timestamp') ?? ''
  if (params.sign !== signature(request.method, params, { uid, user_key: user?.user_key ?? '', timestamp }, SIGN_FRAME))
    return { code: 500, result: '签名错误' }
  const call: Call = {
    user,
    visitor: !user,
    get me() {
      if (!user) throw new Refusal('请先登录', 602)
      return user
    },
  }
  try {
    const result = await endpoint(path)!.run(new Proxy(params, { get: (all, key: string) => all[key] ?? '' }), call)
    return result instanceof Full ? { code: 200, result: result.result, ...result.fields } : { code: 200, result }
  } catch (error) {
    if (error instanceof Refusal) return { code: error.code, result: error.result }
    console.error(path, error)
    return { code: 500, result: '系统繁忙' }
  }
}
