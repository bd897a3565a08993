import { yuan } from '@/domain/money'
import { publicName } from '@/domain/person'
import type { Id } from '@/domain/record'
import { type Member, memberById, publicProfileOf } from '~/accounts/members'
import { now } from '~/clock'
import { refuse } from '~/core'
import { amountOf } from '~/money/funds'
import { fundOf } from '~/money/ledger'
import { expectMoney } from '~/money/payments'
import { newId } from '~/rows'

const paid: { id: number; from: Member; to: Member; money: number; pay: string; time: number }[] = []

/** Whose code was scanned. */
export const payeeOf = (id: Id) => memberById(id) ?? refuse('收款人不存在')

/** Makes something payable to somebody else; answers the id for the cashier. */
export function payTo(me: Member, id: string, typed: string) {
  const to = payeeOf(id)
  if (to === me) refuse('不能付款给自己')
  const money = amountOf(typed)
  const { nickname, username } = publicProfileOf(to)
  return expectMoney({
    payer: me,
    title: `付款给 ${nickname || username}`,
    money,
    to: fundOf(to, 'money'),
    cause: '转账',
    got: `${publicName(me)} 的付款`,
    paid: (pay) => paid.unshift({ id: newId(), from: me, to, money, pay, time: now() }),
  })
}

/** What came in (1) or went out (2), with the other side. */
export const codePayments = (me: Member, types: string) =>
  paid
    .filter(({ from, to }) => (types === '2' ? from : to) === me)
    .map(({ id, from, to, money, pay, time }) => ({
      ...publicProfileOf(types === '2' ? to : from),
      id,
      money: yuan(money),
      pay,
      pay_time: time,
    }))
