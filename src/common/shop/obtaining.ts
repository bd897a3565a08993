import type { Reply } from '@/api/request'
import { type couponInfo, getUser } from '@/api/user'
import { useSubmit } from '@/common/forms/submits'
import { getUserInfo } from '@/common/session/session'
import { amountIn } from '@/domain/money'
import type { Id } from '@/domain/record'
import { push, replace } from '@/engine'
import { store } from '@/store'

/** By `pay_types`: for nothing, for points, for money. */
const WAYS: ((form: { id: Id }) => Promise<Reply<unknown>>)[] = [
  getUser.receiveCoupon,
  getUser.integrealExchangeCoupon,
  getUser.moneyExchangeCoupon,
]

/** What an offered coupon costs; empty when it is free. */
export function priceOf({ pay_types, jf_change }: Pick<typeof couponInfo, 'pay_types' | 'jf_change'>) {
  if (pay_types === 1) return `${Number(jf_change)}${store.baseConfig.shop.integral_cn || '积分'}`
  return pay_types ? `￥${jf_change}` : ''
}

/**
 * Gets an offered coupon. One for money may leave an order to pay, whose page then takes the place of this one; not so in
 * a `shop`, where somebody is busy ordering: there a free one needs no second tap either.
 */
export const useObtaining = (refresh: (coupon: typeof couponInfo) => unknown, { shop = false } = {}) =>
  useSubmit((coupon: typeof couponInfo) => {
    const { id, money, pay_types } = coupon
    const order = (result: unknown) => (pay_types === 2 && Number(result)) || 0
    const pay = shop ? push : replace
    const free = shop ? undefined : { content: '是否领取优惠券', confirmText: '立即领取' }
    return {
      checks: [[!coupon.is_have, '您已领取，快下单使用吧']],
      confirm: pay_types
        ? { content: `是否消耗${priceOf(coupon)}\n兑换${Number(amountIn(money))}元优惠券`, confirmText: '立即兑换' }
        : free,
      send: async () => WAYS[pay_types]?.({ id }),
      also: () => void getUserInfo(),
      done: (result) => (order(result) ? '' : pay_types ? '兑换成功' : '领取成功'),
      next: (result) => (order(result) ? pay('/pages/pay/payment/payment', { id: order(result) }) : refresh(coupon)),
    }
  })
