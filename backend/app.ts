import { readFile } from 'node:fs/promises'
import type { Operation } from '@/api/request'
import { signature } from '@/api/transmit'
import { $configInfo } from '@/config'
import { memberOf } from './accounts/members'
import { sessionOf } from './accounts/sessions'
import { catchUp } from './alarms'
import { isFresh } from './clock'
import { type Call, type Endpoint, Envelope, endpoints, Refusal, refuse } from './core'
import { develop } from './develop'
import { drawCode } from './outside/qrcode'
import { service } from './outside/services'
import { sentFile, upload, uploaded } from './outside/uploads'

// each file of answers loads by itself, so that a broken one stops no other
const files = import.meta.glob<{ default?: Endpoint[] }>(['./*/*.answers.ts', './orders/past.ts'])
for (const [file, load] of Object.entries(files))
  try {
    for (const endpoint of (await load()).default ?? []) endpoints.set(endpoint.path, endpoint)
  } catch (error) {
    console.error(`${file} does not load:`, error)
  }

/** The phone app's pages lie on the phone: its web view asks first whether they may read what comes from here. */
const PHONES = ['https://localhost', 'capacitor://localhost']

/** Answers everything below /api/. */
export async function handle(request: Request): Promise<Response> {
  const origin = request.headers.get('origin') ?? ''
  if (!PHONES.includes(origin)) return respond(request)
  const { body, status, headers } = request.method === 'OPTIONS' ? new Response(null) : await respond(request)
  const response = new Response(body, { status, headers }) // a redirect's own headers are fixed
  response.headers.set('access-control-allow-origin', origin)
  response.headers.set('access-control-allow-headers', 'uid, meid, extra, timestamp, content-type, range')
  response.headers.set('access-control-max-age', '86400')
  response.headers.append('vary', 'origin')
  return response
}

async function respond(request: Request): Promise<Response> {
  const path = new URL(request.url).pathname.replace(/^\/api/, '')
  const found = endpoints.get(path)
  if (found?.method === request.method) return envelope(path, () => answer(request, found))
  if (path === '/common/upload/index' && request.method === 'POST') return envelope(path, () => upload(request))
  if (__DEV_PAGES__ && path.startsWith('/dev/')) return develop(request, path)
  if (path === '/ewm') return drawCode(new URL(request.url).searchParams.get('text') ?? '')
  return (
    uploaded(path) ??
    (await service(request, path)) ??
    (await picture(request, path)) ??
    (await unanswered(path)) ??
    new Response('not found', { status: 404 })
  )
}

/** Says where the answer to an operation belongs that has none. */
async function unanswered(path: string) {
  for (const [group, operations] of Object.entries(await import('@/api')))
    for (const [name, operation] of Object.entries(operations) as [string, Operation][])
      if (operation.path === path) {
        const file = `/${group.slice(3).toLowerCase()}.answers.ts`
        const known = Object.keys(files).find((one) => one.endsWith(file))
        const where = known ? `in backend${known.slice(1)}` : `in a new file, backend/AREA${file}`
        const text = `Nobody answers ${group}.${name} (${path}): write it ${where}`
        console.error(text)
        return new Response(text, { status: 404 })
      }
}

async function envelope(path: string, run: () => Promise<unknown>) {
  try {
    const result = await run()
    return Response.json(result instanceof Envelope ? { ...result.fields, ...ok(result.result) } : ok(result))
  } catch (error) {
    if (error instanceof Refusal) return Response.json({ code: error.code, result: error.result })
    console.error(path, error)
    return Response.json({ code: 500, result: '系统繁忙' })
  }
}
const ok = (result: unknown = '') => ({ code: 200, result })

async function answer(request: Request, { run }: Endpoint) {
  const sent = request.method === 'GET' ? new URL(request.url).searchParams : await request.formData()
  const params = Object.fromEntries(sent) as Record<string, string>
  const uid = request.headers.get('uid') ?? ''
  const timestamp = request.headers.get('timestamp') ?? ''
  const signs = (user_key: string) =>
    params.sign === signature(request.method, params, { uid, user_key, timestamp }, $configInfo.signFrame)
  if (!uid && !signs('')) refuse('签名错误')
  const key = sessionOf(uid, signs)
  const user = key ? memberOf(uid) : undefined // whose session has ended sees what visitors see
  if (!isFresh(Number(timestamp))) refuse('手机时间不正确，请校准后重试')
  const call: Call = {
    user,
    key: key ?? '',
    origin: new URL(request.url).origin,
    get me() {
      return user ?? refuse(uid ? '登录已失效，请重新登录' : '请先登录', 602)
    },
  }
  catchUp()
  return run(new Proxy(params, { get: (all, key: string) => (all[key]?.trim() ? all[key] : '') }), call)
}

const TYPES = { webp: 'image/webp', webm: 'video/webm', mp4: 'video/mp4', m4s: 'video/iso.segment' }
/** Pictures and films of the demo world are addressed by their path below the folder. A film's still lies beside it. */
async function picture(request: Request, path: string) {
  const still = new URL(request.url).searchParams.has('x-oss-process')
  const [, name, ending] = /^((?:\/[\w-]+)+)\.(\w+)$/.exec(still ? path.replace(/\.mp4$/, '.webp') : path) ?? []
  if (!ending || !Object.hasOwn(TYPES, ending)) return
  const file = await readFile(`backend/data/pictures${name}.${ending}`).catch(() => undefined)
  if (!file) return
  const found = sentFile(new Blob([file]), TYPES[ending as keyof typeof TYPES], request)
  found.headers.set('cache-control', 'max-age=86400')
  return found
}
