import { empty, shaped } from '@/domain/record'
import type { Page } from '@/engine'
import { type Backend, type Call, transmit } from './transmit'

/** Codes with a meaning of their own. 0: no reply, or none that can be read; the server has not spoken. */
export type OtherCode = 0 | 300 | 404 | 500 | 602 | 603 | 10000 | 10003 | 10008 | 11000 | 30002 | 40004

/** Every call settles with one of these; error messages have been shown by then. */
export type Reply<R, E = unknown> = E & ({ code: 200; result: R } | { code: OtherCode; result: unknown })

type Args<P> = Record<never, never> extends P ? [params?: P] : [params: P]

/** Which part of a long list; pages count from 1. */
export interface Paging {
  page: number
  page_size: number
}

/** A reply under way. `empty` stands in for its result until it is there. */
export interface Request<R, E = unknown> extends Promise<Reply<R, E>> {
  readonly empty: R
}

/** One endpoint. The demo backend reads its types, so that an answer of the wrong shape does not compile. */
export interface Operation<P extends object = object, R = unknown, E = unknown> {
  (...params: Args<P>): Request<R, E>
  /** For polls: a failure shows no message. */
  quietly(...params: Args<P>): Request<R, E>
  readonly method: 'GET' | 'POST'
  readonly path: string
  /** Says what `result` is, and for a few endpoints which further fields the envelope has. */
  gives<T, F = unknown>(result: T, envelope?: F): Operation<P, T, F>
}

export interface Sent {
  path: string
  /** The user for whom it was sent, and the key of the session then. */
  uid: string
  user_key: string
  quiet: boolean
  /** The caller deals with every code by itself: nothing is shown and nobody signed out. */
  raw: boolean
  /** The page in front then, and whether the user had tapped there, or it asked by itself. */
  page?: Page
  tapped?: boolean
}

/** What this layer needs from the app; `main.ts` hands it over. */
export interface Surroundings extends Backend {
  user(): { uid: string; user_key: string }
  /** Parameters that the app's state adds to a call. */
  extra(path: string, params: object): Record<string, unknown>
  /** The page in front, which waits for the reply. */
  page(): Page | undefined
  /** Sign-outs, server-driven pages, dialogs and messages; runs before the caller sees the reply. */
  answered(reply: Reply<unknown>, sent: Sent): void
}
let app: Surroundings
export const connect = (surroundings: Surroundings) => {
  app = surroundings
}

/** `raw`: the caller deals with every code by itself. */
export const post = <P extends object = object>(path: string, mode?: 'raw') =>
  operation<P, unknown, unknown>({ method: 'POST', path, raw: mode === 'raw' })
export const get = <P extends object = object>(path: string) =>
  operation<P, unknown, unknown>({ method: 'GET', path, raw: false })

interface Endpoint {
  method: 'GET' | 'POST'
  path: string
  raw: boolean
  result?: unknown
  envelope?: unknown
}

function operation<P extends object, R, E>(to: Endpoint): Operation<P, R, E> {
  const call = (params?: object) => request(to, params, false)
  return Object.setPrototypeOf(Object.assign(call, { to }), abilities)
}
/** Hundreds of operations exist from the start on, a few are used: so what they can do stands here once. */
const abilities = Object.setPrototypeOf(
  {
    quietly(params?: object) {
      return request(this.to, params, true)
    },
    get method() {
      return this.to.method
    },
    get path() {
      return this.to.path
    },
    gives(result: unknown, envelope?: unknown): Operation {
      return operation({ ...this.to, result, envelope })
    },
  } satisfies ThisType<{ to: Endpoint }>,
  Function.prototype,
)

function request(to: Endpoint, params: object = {}, quiet: boolean) {
  const page = app.page()
  const work = send(to, params, quiet, page)
  return Object.assign(page?.wait(work) ?? work, { empty: empty(to.result) })
}

async function send(to: Endpoint, params: object, quiet: boolean, page?: Page) {
  const { method, path, raw, result, envelope } = to
  const tapped = page?.tapped
  const { uid, user_key } = app.user()
  const call = { method, path, fields: texts({ ...params, ...app.extra(path, params) }), uid }
  const reply = await read(early(call) ?? transmit(call, user_key, app))
  app.answered(reply, { path, uid, user_key, quiet, raw, page, tapped })
  if (reply.code === 200) reply.result = shaped(reply.result, result)
  return shaped(reply, envelope)
}

/** The answer to a call that index.html has made already. */
function early(call: Call) {
  const { firstCall: first } = globalThis
  if (!first || JSON.stringify(first.call) !== JSON.stringify(call)) return undefined
  globalThis.firstCall = undefined
  return first.answer
}

async function read(answer: Promise<Response>): Promise<Reply<unknown>> {
  try {
    const response = await answer
    const body = response.ok && (await response.json())
    const code = Number(body?.code) as OtherCode // a few replies carry it as text
    if (code) return { ...body, code }
  } catch {
    // no connection, no time left, or no JSON
  }
  return { code: 0, result: undefined }
}

/** What the form carries: `undefined` is left out, nothing and not-a-number are sent empty. */
function texts(params: Record<string, unknown>) {
  const form: Record<string, string> = {}
  for (const [key, value] of Object.entries(params))
    if (value !== undefined) form[key] = value === null || Number.isNaN(value) ? '' : String(value)
  return form
}
