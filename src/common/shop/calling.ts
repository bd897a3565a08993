import { toast } from '@/common/popups/toasts'
import { device } from '@/platform/device'

/** Calls a merchant, or says that there is no number. */
export const callShop = (tel: string) => (tel ? device.call(tel) : toast('暂无联系电话'))
