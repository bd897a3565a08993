import type { ownerTerms } from '@/api/qw'
import { ahead } from '@/common'
import { fen } from '@/domain/money'

export const termsFrame = ahead(() => import('./terms-frame.vue'))
export const contactCode = () => import('./contact-code.vue')

/** What of it somebody has. Counts and amounts arrive as texts, too. */
export const isMet = ({ rating, now_zt_num, now_shop_buy, is_qw }: typeof ownerTerms) => ({
  share: Number(now_zt_num) >= Number(rating.zt_num),
  add: Number(is_qw) === 1,
  buy: fen(now_shop_buy) >= fen(rating.shop_buy),
})
/** The ways to what is missing. */
export type Way = keyof ReturnType<typeof isMet>
