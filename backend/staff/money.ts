/** What staff and shareholders have sold and earned. */
import type { promotionSummary } from '@/api/dz'
import type { revenueReport, shareholderSummary, staffWallet } from '@/api/shareholder'
import { fen, yuan } from '@/domain/money'
import { timeText } from '@/domain/time'
import { broughtBy, type Member, joined as memberSince, members, publicProfileOf } from '~/accounts/members'
import { DAY, dayOf, now } from '~/clock'
import { earned, type Fund, movementsOf } from '~/money/ledger'
import { allOrders, type Order } from '~/orders/all'
import { clients, customersIn } from './customers'
import { actAs, employeeOf, type Role, storeOf } from './roles'

/** Where the share of a sale goes to, and what it is called there. */
export const EARNS: Record<Role, Fund> = { shareholder: 'money', staff: 'wages' }
export const SHARE = '销售提成'

const sum = <T>(all: T[], amount: (one: T) => number) => all.reduce((total, one) => total + amount(one), 0)

/** What was sold by colleagues, and not given back as a whole. */
const sales = () => allOrders().filter(({ clerk, times, status }) => clerk && times.pay_time && status !== '已取消')
/** Whose store it was sold at. */
const soldBy = (me: Member) => (order: Order) => order.clerk?.uid === me.id
const turnover = (some: Order[]) => sum(some, ({ money }) => money)
const since = (time: number) => (order: Order) => order.times.pay_time >= time

const monthOf = (time: number) => timeText(time, 'yyyy-mm')
const firstOf = (time: number) => {
  const day = new Date(time * 1000)
  return new Date(day.getFullYear(), day.getMonth(), 1).getTime() / 1000
}

/** The shares of a role, as they came to its fund. */
const shares = (me: Member, role: Role) =>
  movementsOf(me).filter(({ fund, title, amount }) => fund === EARNS[role] && title === SHARE && amount > 0)
const sharesIn = (me: Member, role: Role, time: number) =>
  sum(
    shares(me, role).filter((one) => monthOf(one.time) === monthOf(time)),
    ({ amount }) => amount,
  )

/** `time`: a moment in the month. */
export function walletOf(me: Member, role: Role, time: number): typeof staffWallet {
  actAs(me, role === 'shareholder' ? '1' : '0')
  const base = role === 'staff' ? (employeeOf(me)?.base_salary ?? 0) * 100 : 0
  const share = sharesIn(me, role, time)
  const none = yuan(0)
  return {
    ljxz: yuan(sum(shares(me, role), ({ amount }) => amount)),
    bygz: yuan(base + share),
    sygz: yuan(base + sharesIn(me, role, firstOf(time) - DAY)),
    sxtc: yuan(share),
    syjl: none,
    scjj: none,
    nzfh: none,
    base_salary: yuan(base),
    kqjc: none,
    zgsy: none,
  }
}

export function summaryOf(me: Member): typeof shareholderSummary {
  const role = actAs(me)
  const store = storeOf(me)
  const all = sales()
  const own = all.filter(soldBy(me))
  const month = all.filter(since(firstOf(now())))
  const followed = { title: '', order_by: '', clue: '', types: '1' }
  return {
    now: now(),
    extract_ar: store ? { id: store.id, title: store.title } : null,
    wdgk: customersIn(me, { ...followed, is_record: '' }).length,
    jqhy: customersIn(me, { ...followed, is_record: '3' }).length,
    ghgk: clients.filter(({ operator }) => !operator).length,
    bygz: yuan(sharesIn(me, role, now())),
    byyye: yuan(turnover(month)),
    ljyye: yuan(turnover(all)),
    wdyye: yuan(turnover(own)),
    yyezb: ((turnover(own) * 100) / (turnover(all) || 1)).toFixed(2),
    fzkys: broughtBy(me).length,
    is_cashier_power: 1,
    is_recharge_power: 1,
    is_extract_stock: store ? 1 : 0,
  }
}

const PERIODS: Record<string, (time: number) => number> = {
  1: firstOf,
  2: (time) => dayOf(time - 89 * DAY),
  3: (time) => new Date(new Date(time * 1000).getFullYear(), 0, 1).getTime() / 1000,
}
export function reportOf(me: Member, period: string): typeof revenueReport {
  const role = actAs(me)
  const time_begin = (PERIODS[period] ?? firstOf)(now())
  const all = sales().filter(since(time_begin))
  const income = shares(me, role).filter(({ time }) => time >= time_begin)
  return {
    time_begin,
    time_end: now(),
    yeji: yuan(turnover(all.filter(soldBy(me)))),
    shouru: yuan(sum(income, ({ amount }) => amount)),
    ptyeji: yuan(turnover(all)),
  }
}
/** Who has bought the most at the stores. */
export function ranking(me: Member) {
  actAs(me)
  const all = sales()
  return members
    .map((member) => ({ member, money: turnover(all.filter(({ uid }) => uid === member.id)) }))
    .filter(({ money }) => money)
    .sort((a, b) => b.money - a.money)
    .map(({ member, money }) => ({
      ...publicProfileOf(member),
      rating_cn: member.rating_cn,
      sum_money: yuan(money),
    }))
}

const joinedOn = (me: Member, daysAgo: number) =>
  broughtBy(me).filter((one) => dayOf(memberSince(one)) === dayOf(now() - daysAgo * DAY)).length

/** What promoting has brought, as staff in wages, else in commission. */
export function promotionOf(me: Member, fund: 'amount' | 'wages'): typeof promotionSummary {
  const all = earned(me, fund)
  return {
    name: employeeOf(me)?.name ?? '',
    now: now(),
    sum_amount: all,
    djs: yuan(0),
    yjs: yuan(fen(all) - fen(me[fund])),
    wages: me[fund],
    today: joinedOn(me, 0),
    yestoday: joinedOn(me, 1),
    all: broughtBy(me).length,
  }
}

/** Those whom somebody has brought. */
export const directCustomers = (me: Member) => ({
  wdzk: broughtBy(me).length,
  today_wdzk: joinedOn(me, 0),
  yesterday_wdzk: joinedOn(me, 1),
  data: broughtBy(me).map((one) => ({
    ...publicProfileOf(one),
    rating_cn: one.rating_cn,
    created_time: memberSince(one),
    znumber: broughtBy(one).length,
  })),
})
