import { getImgUrl } from '@/common/links'
import { loading, toast } from '@/common/popups/toasts'
import { media } from '@/platform/media'

const nameOf = (path: string) => path.replace(/[?#].*/, '').replace(/.*\//, '')
const fileAt = (path: string) => fetch(getImgUrl(path)).catch(() => undefined)

/** Answers what the user can do when it has failed. */
async function save(path: string, reply?: Response) {
  const file = reply?.ok && (await reply.blob().catch(() => undefined))
  return file ? (await media.save(file, nameOf(path))).failed : '请稍后重试'
}

/** Puts all pictures into the album, one after the other, and says how many of them didn't get there. */
export async function savePictures(paths: readonly string[]) {
  let missing = 0
  let why = ''
  await loading('下载中', async (say) => {
    for (const [i, path] of paths.entries()) {
      say(`下载中 ${i + 1}/${paths.length}`)
      const failed = await save(path, await fileAt(path))
      if (!failed) continue
      missing++
      why = failed
    }
  })
  toast(missing ? `${missing}张图片保存失败，${why}` : { title: '保存成功', icon: 'success' })
}

export async function saveFilm(path: string) {
  const fault = await loading('下载中', async () => {
    const reply = await fileAt(path)
    if (!reply) return '下载失败'
    if (!reply.ok) return '资源格式错误，请联系管理员'
    const failed = await save(path, reply)
    return failed && `下载失败，${failed}`
  })
  toast(fault || { title: '下载成功', icon: 'success' })
}
