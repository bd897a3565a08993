import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

/** Who opens the pages of addresses to have one picked; the answer is the event `selectAddress`. */
type Picker = 'orderconfirm' | 'order_pop' | 'auction' | 'yc' | 'indextop' | 'ratings'

declare module '@/engine' {
  interface Queries {
    '/pages/setting/addresslist/addresslist': { from?: Picker }
    '/pages/setting/addressform/addressform': { id?: Id; from?: Picker }
    /** `redirect`: the page that goes on with the new password; else back. */
    '/pages/setting/paypassword/paypassword': { redirect?: string }
  }
}

/** Opens the pages with something of the demo world to see, for its second member. */
export const samples: Samples = {
  '/pages/setting/addressform/addressform': { id: 4 },
}
