import type { Yuan } from '@/domain/money'
import type { Member } from '~/accounts/members'
import { newId } from '~/rows'

interface Payment {
  payer: Member
  title: string
  money: Yuan
  /** What the payer gets for it. */
  paid: () => void
}
/** What waits at the cashier, by the id that its page is opened with. */
export const payments = new Map<number, Payment>()

export function bill(payer: Member, title: string, money: Yuan, paid: () => void) {
  const id = newId()
  payments.set(id, { payer, title, money, paid })
  return String(id)
}
