import { $configInfo } from '@/config'
import { top } from '@/engine'
import type { Answer } from '@/platform/answer'
import { media } from '@/platform/media'
import { loading, toast } from './notices'
import { pickOne } from './popups'

/** Further fields of an upload, such as the `folder` that keeps its pictures. */
export type UploadFields = Record<string, string>

/** Sends one picture and gives the path under which the server keeps it. Shows nothing. */
export function uploadPicture(picture: Blob, fields: UploadFields = {}): Promise<Answer<string>> {
  const sending = send(picture, fields)
  return top()?.wait(sending) ?? sending
}

async function send(picture: Blob, fields: UploadFields): Promise<Answer<string>> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.set(name, value)
  form.set('file', picture, picture instanceof File ? picture.name : 'picture.jpg')
  try {
    const reply = await fetch(`${$configInfo.production.baseUrl}/common/upload/index`, {
      method: 'POST',
      body: form,
      signal: AbortSignal.timeout(60_000),
    })
    const { code, result } = await reply.json()
    return Number(code) === 200 && result ? { value: String(result) } : { failed: String(result || '上传失败') }
  } catch {
    return { failed: '上传失败' }
  }
}

/** The user picks or takes a picture, and it is uploaded. Gives its stored path; nothing when there is none. */
export async function chooseImgUpload(fields?: UploadFields): Promise<string | undefined> {
  return (await upload(await pick(1), fields))[0]
}

/** The same with up to `count` pictures: their stored paths in the order of picking, or none. */
export async function chooseMoreImgUpload(count = 6, fields?: UploadFields): Promise<string[]> {
  return upload(await pick(count, '选择图片失败'), fields)
}

async function pick(count: number, none = ''): Promise<File[]> {
  const from = await pickOne(['相册', '拍照'])
  if (from === undefined) return []
  const { value, failed = none } = await media.pickPictures(from === 0 ? 'album' : 'camera', count)
  if (!value && failed) toast(failed)
  return value ?? []
}

/** All or none: a form never gets half of what was picked. */
async function upload(pictures: File[], fields?: UploadFields): Promise<string[]> {
  if (!pictures.length) return []
  const answers = await loading('上传中', Promise.all(pictures.map((picture) => uploadPicture(picture, fields))))
  const failed = answers.find((answer) => answer.failed)?.failed
  if (failed) toast(failed)
  return failed ? [] : answers.map((answer) => answer.value!)
}
