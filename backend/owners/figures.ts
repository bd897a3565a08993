/** How a small cloud shop is doing, for its owner: with goods and visits that its customers have paid for. */
import type { ownerCustomer, ownerInfo, ownerStatistics } from '@/api/dz'
import { yuan } from '@/domain/money'
import { footprints } from '~/accounts/footprints'
import { broughtBy, joined, type Member, publicProfileOf } from '~/accounts/members'
import { DAY, dayOf, now } from '~/clock'
import { earnedTogether } from '~/money/ledger'
import { salesOf } from '~/orders/turnover'
import { promotionOf } from '~/staff/money'
import { actAsOwner, levelOf, purchasesOf, spentBy } from './owners'

export function earningsOf(me: Member): typeof ownerInfo {
  const { sum_amount: sum, djs: weight, yjs: sum_amount, wages: amount } = promotionOf(actAsOwner(me), 'amount')
  return {
    rating: { title: levelOf(me).title },
    ...{ sum, weight, sum_amount, amount },
    amount_day: yuan(earnedTogether([me], 'amount', dayOf(now()))),
    help: '顾客收货满 7 天后到账',
  }
}

/** A week of days, today the last. */
const week = () => Array.from({ length: 7 }, (_, i) => dayOf(now() - (6 - i) * DAY))
const onDay = (day: number) => (time: number) => dayOf(time) === day

export function statisticsOf(me: Member): typeof ownerStatistics {
  const customers = broughtBy(actAsOwner(me))
  const orders = customers.flatMap(purchasesOf)
  const sales = orders.flatMap(salesOf)
  const counted = {
    sales: (is: (time: number) => boolean) =>
      sales.reduce((sum, { time, amount }) => sum + (is(time) ? amount : 0), 0) / 100,
    user: (is: (time: number) => boolean) => customers.filter((one) => is(joined(one))).length,
    order: (is: (time: number) => boolean) => orders.filter(({ times }) => is(times.pay_time)).length,
  }
  const figures = (of: keyof typeof counted) => {
    const days = week().map((times) => ({ times, val: counted[of](onDay(times)) }))
    return { days, today: days.at(-1)!.val, yesterday: days.at(-2)!.val, sum: counted[of](() => true) }
  }
  const [money, people, number] = [figures('sales'), figures('user'), figures('order')]
  const inYuan = (amount: number) => yuan(amount * 100)
  return {
    times: now(),
    ...{ today: inYuan(money.today), yesterday: inYuan(money.yesterday), sum: inYuan(money.sum) },
    ...{ user_today: people.today, user_yesterday: people.yesterday, user_sum: people.sum },
    ...{ order_today: number.today, order_yesterday: number.yesterday, order_sum: number.sum },
    ...{ sales: money.days, user: people.days, order: number.days },
  }
}

const lastCame = (one: Member) =>
  Math.max(joined(one), footprints(one, '')[0]?.created_time ?? 0, purchasesOf(one)[0]?.times.created_time ?? 0)
/** Who came last stands first. */
export const customersOf = (me: Member): (typeof ownerCustomer)[] =>
  broughtBy(actAsOwner(me))
    .map((one) => ({ ...publicProfileOf(one), created_time: lastCame(one), buy: spentBy(one) }))
    .sort((a, b) => b.created_time - a.created_time)
