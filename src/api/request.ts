import { md5 } from 'js-md5'
import { empty, shaped } from '@/domain/record'

/** Codes with a meaning of their own. 0: no reply, or none that can be read; the server has not spoken. */
export type OtherCode = 0 | 300 | 404 | 500 | 602 | 603 | 10000 | 10003 | 10008 | 11000 | 40004

/** Every call settles with one of these; error messages have been shown by then. */
export type Reply<R, E = unknown> = E & ({ code: 200; result: R } | { code: OtherCode; result: unknown })

type Args<P> = Record<never, never> extends P ? [params?: P] : [params: P]

/** One endpoint. The demo backend reads its types, so that an answer of the wrong shape does not compile. */
export interface Operation<P extends object = object, R = unknown, E = unknown> {
  (...params: Args<P>): Promise<Reply<R, E>>
  /** For polls: a failure shows no message. */
  quietly(...params: Args<P>): Promise<Reply<R, E>>
  readonly method: 'GET' | 'POST'
  readonly path: string
  /** Says what `result` is, and for a few endpoints which further fields the envelope has. */
  gives<T, F = unknown>(result: T, envelope?: F): Operation<P, T, F>
}

export interface Sent {
  path: string
  /** The user for whom it was sent. */
  uid: string
  quiet: boolean
  /** The caller deals with every code by itself. */
  raw: boolean
}

/** What this layer needs from the app; `main.ts` hands it over. */
export interface Surroundings {
  baseUrl: string
  /** Framing character of the signed text, shared with the backend. */
  signFrame: string
  user(): { uid: string; user_key: string }
  /** Parameters that the app's state adds to a call. */
  extra(path: string): Record<string, unknown>
  /** Counts as work of the page in front. */
  wait<T>(work: Promise<T>): Promise<T>
  /** Sign-outs, server-driven pages, dialogs and messages; runs before the caller sees the reply. */
  answered(reply: Reply<unknown>, sent: Sent): void
}
let app: Surroundings
export const connect = (surroundings: Surroundings) => {
  app = surroundings
}

const TIMEOUT = 60_000

/** `raw`: the caller deals with every code by itself, nothing is shown and nobody signed out. */
export const post = <P extends object = object>(path: string, raw = false) =>
  operation<P, unknown, unknown>('POST', path, raw)
export const get = <P extends object = object>(path: string) => operation<P, unknown, unknown>('GET', path, false)

function operation<P extends object, R, E>(
  method: 'GET' | 'POST',
  path: string,
  raw: boolean,
  result?: R,
  envelope?: E,
): Operation<P, R, E> {
  const call =
    (quiet: boolean) =>
    (params: object = {}) =>
      app.wait(send(method, params, { path, quiet, raw, uid: app.user().uid }, result, envelope))
  return Object.assign(call(false), {
    quietly: call(true),
    method,
    path,
    gives: <T, F>(shape: T, fields?: F) => operation<P, T, F>(method, path, raw, shape, fields),
  }) as Operation<P, R, E>
}

async function send<R, E>(method: string, params: object, sent: Sent, result: R, envelope: E): Promise<Reply<R, E>> {
  const fields = texts({ ...params, ...app.extra(sent.path) })
  const timestamp = String(Math.floor(Date.now() / 1000))
  fields.sign = signature(fields, { ...app.user(), timestamp }, app.signFrame)
  const form = new URLSearchParams(fields)
  let reply: Reply<unknown> = { code: 0, result: undefined }
  const control = new AbortController()
  const timer = setTimeout(() => control.abort(), TIMEOUT)
  try {
    const response = await fetch(`${app.baseUrl}${sent.path}${method === 'GET' ? `?${form}` : ''}`, {
      method,
      headers: { uid: sent.uid, meid: '', extra: 'applets', timestamp },
      body: method === 'GET' ? undefined : form,
      signal: control.signal,
    })
    if (response.ok) reply = envelopeOf(await response.json())
  } catch {
    // no connection, no time left, or no JSON: code 0 says so
  } finally {
    clearTimeout(timer)
  }
  app.answered(reply, sent)
  if (reply.code === 200) reply.result = shaped(reply.result, result)
  return { ...empty(envelope), ...reply } as Reply<R, E>
}

/** A body that is no envelope counts as no reply. */
function envelopeOf(body: unknown): Reply<unknown> {
  const code = Number((body as { code?: unknown } | null)?.code || Number.NaN)
  return Number.isFinite(code)
    ? { ...(body as object), code: code as OtherCode, result: (body as Reply<unknown>).result }
    : { code: 0, result: undefined }
}

/** What the form carries: `undefined` is left out, nothing and not-a-number are sent empty. */
function texts(params: Record<string, unknown>): Record<string, string> {
  const form: Record<string, string> = {}
  for (const [key, value] of Object.entries(params))
    if (value !== undefined) form[key] = value === null || Number.isNaN(value) ? '' : String(value)
  return form
}

interface Signer {
  uid: string
  user_key: string
  timestamp: string
}

/** The backend reckons the same over what it received; `user_key` enters the signature and is never sent. */
export function signature(fields: Record<string, string>, by: Signer, frame: string) {
  const { uid, user_key, timestamp } = by
  const all: Record<string, string> = { ...fields, uid, user_key, timestamp, meid: '', extra: 'applets' }
  if (all.sign) delete all.sign
  const pairs = Object.keys(all)
    .sort()
    .map((key) => `${key}=${unescaped(all[key] ?? '')}`)
  return md5(frame + pairs.join('&') + frame)
}

function unescaped(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
