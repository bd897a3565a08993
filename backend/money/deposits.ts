import type { Member } from '~/accounts/members'
import { type About, book, fundOf, held, type Leg, legsOf, reversed } from './ledger'

/** Takes a deposit out of somebody's `margin`, for as long as a bid leads or what it has won isn't paid; by the bid's id. */
export const holdDeposit = (me: Member, bid: number, amount: number) =>
  book(`deposit ${bid}`, [{ from: fundOf(me, 'margin'), to: held(bid), amount }], about('竞拍保证金冻结', '其他'))

/** Somebody has bid more, or what was won is paid. */
export const returnDeposit = (bid: number) =>
  end(bid, reversed(legsOf(`deposit ${bid}`)), about('竞拍保证金退回', '退款'))

/** What was won has not been paid. */
export const loseDeposit = (bid: number) =>
  end(
    bid,
    legsOf(`deposit ${bid}`).map(({ to, amount }) => ({ from: to, to: 'income', amount })),
    about('竞拍违约，保证金不退', '其他'),
  )

const about = (title: string, cause: About['cause']) => ({ title, cause })
const end = (bid: number, legs: Leg[], about: About) => legs.length > 0 && book(`deposit ended ${bid}`, legs, about)
