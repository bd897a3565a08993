import { atServer } from '@/config'
import { fromJson } from '@/domain/record'
import type { Answer } from './answer'

/** What the backend hands out for one upload: records in base64, as the video service issues them. */
interface Ticket {
  UploadAuth: string
  UploadAddress: string
}
interface Upload {
  /** From 0 to 1. */
  progress(part: number): void
  /** A new `UploadAuth` for one that has run out. */
  renew(): Promise<string>
  stop: AbortSignal
}

/** The cloud's video service. */
export const video = {
  /** Stores a video and gives the name of the stored object; nothing when it was stopped. */
  async upload(file: File, ticket: Ticket, { progress, renew, stop }: Upload): Promise<Answer<string>> {
    const {
      Endpoint,
      Bucket,
      FileName: name,
    } = unpacked(ticket.UploadAddress, { Endpoint: '', Bucket: '', FileName: '' })
    try {
      const url = new URL(atServer(Endpoint), window.location.href)
      if (Bucket) url.host = `${Bucket}.${url.host}`
      const send = async (auth: string) => post(url.href, await form(file, name, auth), progress, stop)
      let status = await send(ticket.UploadAuth)
      if (status === 403) status = await send(await renew())
      if (status >= 200 && status < 300) return { value: name }
    } catch {
      // an address or a key that makes no sense
    }
    return stop.aborted ? {} : { failed: '上传失败' }
  },
}

function unpacked<T>(base64: string, shape: T): T {
  try {
    return fromJson(atob(base64), shape)
  } catch {
    return fromJson('', shape)
  }
}

/** The storage accepts a form whose policy is signed with the lent key. */
async function form(file: File, name: string, auth: string) {
  const lent = unpacked(auth, { AccessKeyId: '', AccessKeySecret: '', SecurityToken: '' })
  const policy = btoa(
    JSON.stringify({
      expiration: new Date(Date.now() + 3_600_000).toISOString(),
      conditions: [['eq', '$key', name]],
    }),
  )
  const bytes = (text: string) => new TextEncoder().encode(text)
  const secret = await crypto.subtle.importKey(
    'raw',
    bytes(lent.AccessKeySecret),
    { name: 'HMAC', hash: 'SHA-1' },
    false,
    ['sign'],
  )
  const signature = new Uint8Array(await crypto.subtle.sign('HMAC', secret, bytes(policy)))
  const fields = {
    key: name,
    policy,
    OSSAccessKeyId: lent.AccessKeyId,
    Signature: btoa(String.fromCharCode(...signature)),
    'x-oss-security-token': lent.SecurityToken,
    success_action_status: '200',
  }
  const all = new FormData()
  for (const [key, value] of Object.entries(fields)) all.set(key, value)
  all.set('file', file) // the storage reads no field behind the file
  return all
}

/** Sends a form and tells how far it is; answers the HTTP status, 0 without a reply. */
function post(address: string, body: FormData, progress: (part: number) => void, stop: AbortSignal) {
  return new Promise<number>((resolve) => {
    if (stop.aborted) return resolve(0)
    const request = new XMLHttpRequest()
    request.upload.onprogress = ({ loaded, total }) => progress(loaded / total)
    request.onloadend = () => resolve(request.status)
    stop.addEventListener('abort', () => request.abort(), { once: true })
    request.open('POST', address)
    request.send(body)
  })
}
