import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `redirect`: where to go on when no page is left to go back to. */
    '/pages/user/bindPhone/bindPhone': { redirect?: string }
    /** `redirect`: where to go on once there is a referrer; else to the user's own page. */
    '/pages/user/bindShare/bindShare': { redirect?: string }
    /** `offered`: begins with those that can be had. */
    '/pages/user/coupon/coupon': { offered?: 1 }
    /** A kind of notices by its number, with what it is called and its picture. */
    '/pages/user/notice_detail/notice_detail': { types: Id; title: string; piclink: string }
  }
}

export const samples: Samples = {
  '/pages/user/notice_detail/notice_detail': { types: 2, title: '订单消息', piclink: 'notice/2.webp' },
}
