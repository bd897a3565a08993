import type { Member } from '~/accounts/members'
import { DAY, dayOf, now } from '~/clock'
import { refuse } from '~/core'
import { book, fundOf } from '~/money/ledger'
import { claimPrize } from '~/orders/rewards'
import { perMember } from '~/rows'

/** What the days of a week in a row bring, in points. */
const REWARDS = [5, 5, 8, 8, 10, 10, 20]

const daily = perMember(({ id }) => ({
  /** The days on which somebody has signed in, as their midnights. */
  days: new Set(id === 1 ? [1, 2, 3].map((ago) => dayOf(now() - ago * DAY)) : []),
  reminded: id === 1,
}))
/** Gives today's points for something; answers false when they have been given. */
const earn = (me: Member, title: string, points: number) =>
  book(`${title} ${me.id} ${dayOf(now())}`, [{ from: 'points', to: fundOf(me, 'integral'), amount: points * 100 }], {
    title,
    cause: '奖励',
  })

export const isSignedIn = (me: Member) => daily(me).days.has(dayOf(now()))

/** Days in a row up to yesterday, within the running week. */
function run(me: Member) {
  let days = 0
  while (daily(me).days.has(dayOf(now() - (days + 1) * DAY))) days++
  return days % REWARDS.length
}
export const signedDays = (me: Member) => {
  const signed = run(me) + Number(isSignedIn(me))
  return REWARDS.map((points, i) => ({ is_sign: i < signed ? 1 : 0, jf: String(points) }))
}
export function signInToday(me: Member) {
  if (!earn(me, '每日签到', REWARDS[run(me)]!)) refuse('今天已经签到过了')
  daily(me).days.add(dayOf(now()))
}

export const isReminded = (me: Member) => Number(daily(me).reminded)
export const setReminded = (me: Member, remark: string) => {
  daily(me).reminded = remark === '1'
}

// ---- the lucky wheel, once a day and once for each payment

const PRIZES = [
  { lv: 0, win_say: '差一点点，明天再来转', money: '0', balance_type: '' },
  { lv: 1, win_say: '今天手气最好的就是您', money: '88', balance_type: '积分' },
  { lv: 2, win_say: '够换半包抽纸了', money: '28', balance_type: '积分' },
  { lv: 3, win_say: '蚊子腿也是肉', money: '8', balance_type: '积分' },
]
export const wheel = {
  hd_id: 1,
  hd_readme: '每天可以转一次，每次购物后还能再转一次。\n奖品是积分，直接存入账户。',
}
/** `oid`: the order that has earned a turn. */
export function turnWheel(me: Member, { con, oid }: { con: string; oid: string }) {
  const prize = PRIZES[Math.floor(Math.random() * PRIZES.length)]!
  if (con === '支付后') {
    claimPrize(me, oid, Number(prize.money))
    return prize
  }
  if (!earn(me, '幸运大转盘', Number(prize.money))) refuse('今天已经抽过了，明天再来吧')
  return prize
}
