import { nextTick, onScopeDispose, reactive } from 'vue'
import { useForm } from '@/common/forms/form'
import { pickPictures, uploadPicture } from '@/common/phone/uploads'
import { toast } from '@/common/popups/toasts'

/** A picture on its way to the server. */
interface Upload {
  address: string
  /** From 0 to 1. */
  sent: number
}

/**
 * Pictures that the user picks for a form. They are uploaded while the user goes on typing; `stored` gets their paths in
 * the order in which they were picked.
 */
export function useUploads(stored: (path: string) => void) {
  const { pending } = useForm()
  const uploads = reactive<Upload[]>([])
  /** What was picked shows from the phone, also after its upload. */
  const local = new Map<string, string>()
  onScopeDispose(() => {
    for (const address of local.values()) URL.revokeObjectURL(address)
  })

  async function add(count: number) {
    let before: Promise<unknown> = Promise.resolve()
    for (const picture of await pickPictures(count)) {
      const done = send(picture, before)
      before = done
      const ready = () => done
      pending.add(ready)
      void done.finally(() => pending.delete(ready))
    }
  }
  async function send(picture: File, before: Promise<unknown>) {
    const upload = reactive({ address: URL.createObjectURL(picture), sent: 0 })
    uploads.push(upload)
    const { value: path, failed } = await uploadPicture(picture, {}, (share) => {
      upload.sent = share
    })
    await before
    uploads.splice(uploads.indexOf(upload), 1)
    if (path) {
      local.set(path, upload.address)
      stored(path)
      await nextTick() // the next one is added to what the form has by then
    } else toast(failed ?? '上传失败')
    return !!path
  }
  return { uploads, add, addressOf: (path: string) => local.get(path) ?? path }
}
