/** Coupons that somebody has to give away. */
import type { couponStock } from '@/api/shareholder'
import type { Id } from '@/domain/record'
import { byAccount, type Member } from '~/accounts/members'
import { DAY, now } from '~/clock'
import { refuse } from '~/core'
import { offered, passOn } from '~/promotions/coupons'
import { findRow, perMember } from '~/rows'
import { rolesOf } from './roles'

/** Which offer, how many are left, how many were given, and until when. */
const stocks = perMember((me) =>
  rolesOf(me).length
    ? [
        { id: 1, offer: 2, number: 12, send: 8, until: now() + 41 * DAY },
        { id: 2, offer: 3, number: 3, send: 2, until: now() + 41 * DAY },
        { id: 3, offer: 4, number: 0, send: 5, until: now() + 12 * DAY },
      ]
    : [],
)

export const couponsOf = (me: Member): (typeof couponStock)[] =>
  stocks(me).map(({ offer, until: end_time, ...stock }) => {
    const { sid: cdn_sid, p_title, title, money, cdn_xfm } = findRow(offered(me), offer)
    return { ...stock, red: { cdn_sid, p_title, title, money, cdn_xfm, end_time } }
  })

/** Gives one of them to whoever has an account or a phone number. */
export function give(me: Member, id: Id, account: string) {
  const stock = findRow(stocks(me), id)
  const to = byAccount(account) ?? refuse(account ? '该用户不存在' : '请输入用户账号或者手机号码')
  if (to === me) refuse('不能转赠给自己')
  if (stock.until < now()) refuse('该优惠券已过期')
  if (!stock.number) refuse('该优惠券已送完')
  passOn(me, to, stock.offer)
  stock.number--
  stock.send++
}
