/** What members achieve together with those whom they have brought, and the paper that says what they may sell. */
import type { ycAuthorizationInfo, ycMarketInfo, ycTeamMember } from '@/api/yc'
import { type Fen, yuan } from '@/domain/money'
import { publicName } from '@/domain/person'
import { says } from '@/domain/search'
import { monthOf, timeText } from '@/domain/time'
import { broughtBy, type Member, memberById, publicProfileOf, teamOf } from '~/accounts/members'
import { now } from '~/clock'
import { book, earned, earnedTogether, fundOf } from '~/money/ledger'
import { worth } from '~/orders/invoices'
import { allOrders, type Order } from '~/orders/order'
import { qrcode } from '~/outside/qrcode'
import { section } from '~/platform/settings'
import { contactOf } from './cloud'

/** What some members have paid for the orders that count, since some time. */
function paidBy(of: Member[], counts: (order: Order) => unknown, since = 0) {
  const ids = new Set(of.map(({ id }) => id))
  const isPaid = ({ uid, times: { pay_time } }: Order) => ids.has(uid) && pay_time && pay_time >= since
  const all = allOrders().filter((order) => isPaid(order) && counts(order))
  return all.reduce((sum, order) => sum + worth(order), 0)
}

// ---- restocks of a month

/** What members sell to each other has counted when the platform sold it. */
const restocked = (of: Member[]) => paidBy(of, ({ into }) => into, monthOf(now()))
/** A restock counts for whoever has made it and for the two members above. */
const countingFor = (me: Member) => broughtBy(me).flatMap((one) => [one, ...broughtBy(one)])

/** So much restocked in a month, alone or as a team, earns so much. */
const REWARDS: [least: number, reward: number][] = [
  [3000_00, 100_00],
  [10_000_00, 500_00],
  [30_000_00, 2000_00],
]
/** Somebody has restocked: whoever has reached something by that is rewarded, once a month for each step. */
export function reward(buyer: Member) {
  const month = timeText(now(), 'yyyy-mm')
  const above = memberById(buyer.tid)
  for (const who of [buyer, above, memberById(above?.tid)]) {
    if (!who) return
    const sum = restocked([who, ...countingFor(who)])
    for (const [least, amount] of REWARDS)
      if (sum >= least) {
        const legs = [{ from: 'income', to: fundOf(who, 'amount'), amount } as const]
        book(`restocked ${who.id} ${month} ${least}`, legs, { title: '云仓业绩奖励', cause: '奖励' })
      }
  }
}

export function marketOf(me: Member): typeof ycMarketInfo {
  const team = teamOf(me)
  const [own, together] = [restocked([me]), restocked(countingFor(me))]
  const [least, next] = REWARDS.find(([least]) => least > own + together) ?? REWARDS.at(-1)!
  const inviter = memberById(me.tid)
  return {
    znumber: team.length,
    m_team: yuan(earnedTogether(team, 'amount')),
    m_month_team: yuan(earnedTogether(team, 'amount', monthOf(now()))),
    m_month_performance: yuan(own),
    z_month_performance: yuan(together),
    y_month_performance: yuan(restocked(broughtBy(me))),
    team_money: yuan(Math.max(least - own - together, 0) as Fen),
    team_reward: yuan(next),
    t_ar: {
      id: inviter?.id ?? 0,
      avatar: inviter?.avatar ?? '',
      ynumber: inviter ? broughtBy(inviter).length : 0,
      sum_amount: inviter ? earned(inviter, 'amount') : yuan(0),
      ...(inviter ? contactOf(inviter) : { wx_lx_tel: '', wx_lx_ewm: '' }),
    },
  }
}

export const spendersOf = (me: Member, name: string): (typeof ycTeamMember)[] =>
  broughtBy(me)
    .map((one) => ({
      ...{ ...publicProfileOf(one), nickname: publicName(one), rating_cn: one.rating_cn, im: one.im },
      buy: yuan(paidBy([one], () => true)),
      buy_month: yuan(paidBy([one], () => true, monthOf(now()))),
    }))
    .filter(({ nickname, username }) => says(name, nickname, username))

// ---- the certificate

export function certificateOf({ id, upgrade_time, username }: Member, origin: string): typeof ycAuthorizationInfo {
  const { authorization_date, ...texts } = section('cloud')
  return {
    ...(texts as Omit<typeof ycAuthorizationInfo, 'authorization_date'>),
    authorization_code: upgrade_time ? `TV${timeText(upgrade_time, 'yyyymmdd')}-${String(id).padStart(4, '0')}` : '',
    authorization_qr: qrcode(`${origin}/pages/home/index/index?tshare=${encodeURIComponent(username)}`),
    authorization_date: Number(authorization_date),
  }
}
