import { toast } from '@/common/popups/toasts'
import { device } from '@/platform/device'

/** Puts a text on the clipboard and says so; answers whether that worked. */
export async function copy(text: string, done = '复制成功') {
  const copied = await device.copy(text)
  toast(copied ? done : '复制失败')
  return copied
}
