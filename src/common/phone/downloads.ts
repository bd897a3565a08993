import { loading, toast } from '@/common/popups/toasts'
import { atServer } from '@/config'
import type { Answer } from '@/platform/answer'
import { media } from '@/platform/media'

const PICTURE = /\.(jpe?g|png|gif|webp|svg)$/i
const VIDEO = /\.(mp4|mov|avi)$/i

/**
 * Puts a picture or video into the album and opens any other file; what lies on a server is downloaded first. Tells the
 * user how it went, and answers whether it went well.
 */
export async function downLoadFile(address: string, name = ''): Promise<boolean> {
  if (!address) return tell('下载链接不能为空')
  if (/^(blob|data):/.test(address)) return tell(await save(address, name || `${Date.now()}.jpg`))
  const { value: file, failed } = await loading('下载中...', download(address))
  return tell(failed ?? (await save(file!, name || address.replace(/[?#].*/, '').replace(/.*\//, ''))))
}

/** What went wrong, if anything. */
async function save(file: Blob | string, name: string) {
  const album = PICTURE.test(name) ? '保存图片' : VIDEO.test(name) ? '保存视频' : ''
  const { failed } = await (album ? media.save(file, name) : media.open(file, name))
  return failed === undefined ? '' : `${album || '打开文档'}失败: ${failed || '未知错误'}`
}

function tell(failure: string) {
  toast(failure || { title: '保存成功', icon: 'success' })
  return !failure
}

async function download(address: string): Promise<Answer<Blob>> {
  try {
    const reply = await fetch(atServer(address))
    return reply.ok ? { value: await reply.blob() } : { failed: `下载失败(${reply.status})` }
  } catch {
    return { failed: '下载失败，请检查网络' }
  }
}
