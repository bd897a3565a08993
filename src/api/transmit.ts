/** How a call is signed and sent. On its own, because index.html sends the first one before the app is there. */

import { within } from '@/domain/after'
import { md5 } from '@/domain/md5'
import { decode } from '@/engine/address'

export interface Call {
  method: 'GET' | 'POST'
  path: string
  fields: Record<string, string>
  uid: string
}
export interface Backend {
  baseUrl: string
  /** Framing character of the signed text, shared with the backend. */
  signFrame: string
}

declare global {
  /** Made by index.html. */
  var firstCall: { call: Call; answer: Promise<Response> } | undefined
}

export function transmit({ method, path, fields, uid }: Call, user_key: string, { baseUrl, signFrame }: Backend) {
  const timestamp = String(Math.floor(Date.now() / 1000))
  const sign = signature(method, fields, { uid, user_key, timestamp }, signFrame)
  const form = new URLSearchParams({ ...fields, sign })
  return fetch(baseUrl + (method === 'GET' ? `${path}?${form}` : path), {
    method,
    headers: { uid, meid: '', extra: 'applets', timestamp },
    body: method === 'GET' ? undefined : form,
    signal: within(60_000),
  })
}

interface Signer {
  uid: string
  /** Enters the signature and is never sent. */
  user_key: string
  timestamp: string
}

/** The backend reckons the same over what it received. Parameters in an address are not signed. */
export function signature(method: string, form: Record<string, string>, by: Signer, frame: string) {
  const { uid, user_key, timestamp } = by
  const all = { ...(method === 'GET' ? {} : form), uid, user_key, timestamp, meid: '', extra: 'applets' }
  const pairs = Object.entries<string>(all)
    .filter(([key]) => key !== 'sign')
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, value]) => `${key}=${decode(value)}`)
  return md5(frame + pairs.join('&') + frame)
}
