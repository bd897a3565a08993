import { show } from '@/common/popups/popups'
import { toast } from '@/common/popups/toasts'

/** The text of a code that the user scans; nothing when there was none. */
export async function callScan(): Promise<string | undefined> {
  const text = await show(() => import('./scan-view.vue'))
  if (!text) toast('扫码失败，请稍后再试')
  return text
}
