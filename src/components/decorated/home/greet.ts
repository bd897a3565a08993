import { getPage } from '@/api/page'
import { show } from '@/common/popups/popups'
import { consentMissing } from '@/common/session/consent'
import { fen } from '@/domain/money'
import type { Page } from '@/engine'
import { setIsAnnouncement, setIsHomeCoupon, store } from '@/store'
import { inFront } from '../layout'

/** Greets the user once after each start: with the operator's announcement, then with coupons that can be had. */
export async function greet(page: Page) {
  if (consentMissing()) return
  if (!store.isAnnouncement) {
    const { code, result } = await getPage.getPageAnnouncement()
    if (code !== 200) return
    await inFront(page)
    setIsAnnouncement(true)
    if (result.is_announcement.value === 1) await show(() => import('./announcement-frame.vue'), { info: result })
  }
  if (store.isHomeCoupon || !store.isLogin) return
  const { code, result } = await getPage.getCouponHome.quietly()
  await inFront(page)
  setIsHomeCoupon(true)
  if (code !== 200 || !(fen(result.money) || result.data.length)) return
  await show(() => import('./coupon-frame.vue'), { info: result })
}
