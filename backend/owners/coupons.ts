/** Coupons that owners of small cloud shops give to friends. */
import type { giftCoupon, ownerCoupon } from '@/api/dz'
import { type Member, memberById, publicProfileOf } from '~/accounts/members'
import { ago, HOUR, now } from '~/clock'
import { heldCoupon, offered } from '~/promotions/coupons'
import { type Gift, giftOf, giftsOf, hasTaken, prepare, send, statusOf, takeGift } from '~/promotions/gifts'
import { findRow } from '~/rows'
import { actAsOwner } from './owners'

const worth = ({ offer }: Gift) => {
  const { title, money, cdn_xfm } = findRow(offered(undefined), offer)
  return { title, money, cdn_xfm }
}
const inState = (me: Member, status: number) => giftsOf(actAsOwner(me)).filter((gift) => statusOf(gift) === status)

export function countsOf(me: Member) {
  const [waiting, sent, taken] = [0, 1, 2].map((status) => inState(me, status).length) as [number, number, number]
  return { 未赠送: waiting, 待领取: sent, 已赠送: taken }
}
export const couponsOf = (me: Member, status: string): (typeof ownerCoupon)[] =>
  inState(me, Number(status)).map((gift) => {
    const { id, until, taken } = gift
    const friend = memberById(taken?.uid)
    const coupon = friend && taken && heldCoupon(friend, taken.coupon)
    return {
      ...{ id, ...worth(gift), ...publicProfileOf(friend), draw_time: taken?.time ?? 0 },
      gift_time_cn: taken || !until ? 0 : until - now(),
      coupon: coupon ? { is_use: Number(coupon.use_time > 0), end_time: coupon.end_time } : null,
    }
  })
export const sendCoupon = (me: Member, id: string) => send(findRow(giftsOf(actAsOwner(me)), id))

export function couponFor(user: Member | undefined, id: string): typeof giftCoupon {
  const gift = giftOf(id)
  const { money, cdn_xfm, cdn_pid, cdn_cid_cn } = findRow(offered(undefined), gift.offer)
  return {
    ...{ uid: gift.uid, ...publicProfileOf(memberById(gift.uid)) },
    ...{ money, cdn_xfm, cdn_pid, cdn_cid_cn },
    ...{ status: statusOf(gift), gift_time: gift.until, ly_uid: gift.taken?.uid ?? 0 },
    is_lq: !!user && hasTaken(user, gift),
  }
}
export const takeCoupon = (me: Member, id: string) => takeGift(me, giftOf(id)) || true

// ---- what the owner of the demo world has given away

const owner = memberById(2)!
/** Offers, by the hours since they were sent; then who took them, and whether they have used them. */
const PAST: [offer: number, sent?: number, by?: number, used?: boolean][] = [
  [3, 590, 14],
  [1, 70, 12],
  [2, 52, 7, true],
  [1, 40],
  [2, 26],
  [4, 7],
  [19],
  [2],
  [3],
]
for (const [offer, sent = 0, by, used] of PAST) {
  const gift = prepare(owner, offer, false, sent === 7 ? 271_804_663_950_218 : undefined) // one link is the same in every run
  if (sent) ago(sent * HOUR, () => send(gift))
  if (by) ago((sent - 5) * HOUR, () => takeGift(memberById(by)!, gift))
  if (used) heldCoupon(memberById(by)!, gift.taken!.coupon).use_time = now() - 9 * HOUR
}
