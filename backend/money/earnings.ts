/** What shareholders and staff have earned, as it came to their funds. */
import { EARNINGS } from '@/domain/earnings'
import { yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { type Fund, movementsOf } from './ledger'

type Earner = keyof typeof EARNINGS
const FUND: Record<Earner, Fund> = { shareholder: 'money', staff: 'wages' }

/** All kinds of earnings, each in the fund and under the title of its movements. */
const KINDS = (Object.keys(EARNINGS) as Earner[]).flatMap((as) =>
  EARNINGS[as].filter(({ code }) => code).map(({ title, code }) => ({ code, as, iden: FUND[as], style: title })),
)
/** The filter for the cash flow that a code stands for. */
export function flowBy(code: string) {
  const kind = KINDS.find((one) => one.code === code)
  return kind && { iden: kind.iden, style: kind.style }
}

/** All of them; fines count against it. */
export const earnings = (me: Member, as: Earner) =>
  movementsOf(me).filter(({ fund, title }) =>
    KINDS.some((kind) => kind.as === as && kind.iden === fund && kind.style === title),
  )
export const earnedAs = (me: Member, as: Earner) => yuan(earnings(me, as).reduce((sum, { amount }) => sum + amount, 0))
