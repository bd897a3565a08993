import { pickOne } from '@/common/popups/popups'
import { loading, toast } from '@/common/popups/toasts'
import { $configInfo } from '@/config'
import { top } from '@/engine'
import type { Answer } from '@/platform/answer'
import { media } from '@/platform/media'

/** Further fields of an upload, such as the `folder` that keeps its pictures. */
type UploadFields = Record<string, string>

/** Sends one picture and gives the path under which the server keeps it. Shows nothing; `told` hears the share sent. */
export function uploadPicture(
  picture: Blob,
  fields: UploadFields = {},
  told?: (share: number) => void,
): Promise<Answer<string>> {
  const sending = send(picture, fields, told)
  return top()?.wait(sending) ?? sending
}

async function send(picture: Blob, fields: UploadFields, told?: (share: number) => void): Promise<Answer<string>> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.set(name, value)
  form.set('file', picture, picture instanceof File ? picture.name : 'picture.jpg')
  try {
    const { code, result } = JSON.parse(await posted(form, told))
    return Number(code) === 200 && result ? { value: String(result) } : { failed: String(result || '上传失败') }
  } catch {
    return { failed: '上传失败' }
  }
}

/** The reply's text. `fetch` doesn't tell how much has been sent. */
const posted = (form: FormData, told?: (share: number) => void) =>
  new Promise<string>((resolve, reject) => {
    const request = new XMLHttpRequest()
    request.open('POST', `${$configInfo.production.baseUrl}/common/upload/index`)
    request.timeout = 60_000
    request.upload.onprogress = ({ loaded, total }) => told?.(loaded / total)
    request.onload = () => resolve(request.responseText)
    request.onerror = request.ontimeout = reject
    request.send(form)
  })

/** The user picks or takes a picture, and it is uploaded. Gives its stored path; nothing when there is none. */
export async function chooseImgUpload(fields?: UploadFields): Promise<string | undefined> {
  return (await upload(await pickPictures(1), fields))[0]
}

/** The same with up to `count` pictures: their stored paths in the order of picking, or none. */
export async function chooseMoreImgUpload(count = 6, fields?: UploadFields): Promise<string[]> {
  return upload(await pickPictures(count, '选择图片失败'), fields)
}

/** Pictures from the album or the camera; none when the user turns back. `none` is what is said then. */
export async function pickPictures(count: number, none = ''): Promise<File[]> {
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
