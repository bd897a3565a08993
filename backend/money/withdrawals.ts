import type { withdrawInfo } from '@/api/pay'
import { withdrawalAccount } from '@/api/user'
import { afterFees, fen, yuan } from '@/domain/money'
import { empty } from '@/domain/record'
import { isDemo, type Member } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { at } from '~/alarms'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { newId, perMember } from '~/rows'
import { amountOf, fundIn, kindsOf } from './funds'
import { balance, book, type Fund, fundOf, held, type Leg, legsOf, reversed } from './ledger'
import { giftsLeft } from './recharges'
import { withdrawals } from './records'

/** Where somebody's money is paid to. */
export const payoutAccounts = perMember(({ id }) => ({
  ...empty(withdrawalAccount),
  ...(isDemo({ id }) && {
    bank_card: '6222021202000000426',
    bank_name: id === 1 ? '顾小满' : '岳长河',
    bank: '中国工商银行',
    bank_province: '浙江省',
    bank_city: '杭州市',
    bank_network: '拱宸桥支行',
  }),
}))
function payouts(me: Member) {
  const { wechat, alipay, bank_card } = payoutAccounts(me)
  return [
    { title: '微信', value: wechat },
    { title: '支付宝', value: alipay },
    { title: '网银', value: bank_card },
  ]
}
const WITHDRAWABLE: Fund[] = ['money', 'amount', 'supply', 'wages']
const FOR_WAGES = '网银'
/** In thousandths; both are taken. */
const FEES = { ye_fee: 6, gys_fee: 2 }

/** What recharges brought on top is there to be spent. */
const available = (me: Member, fund: Fund) =>
  Math.max(balance(fundOf(me, fund)) - (fund === 'money' ? giftsLeft(me) : 0), 0)

export const withdrawalTerms = (me: Member): typeof withdrawInfo => ({
  ...FEES,
  balance: kindsOf(me, WITHDRAWABLE).map((kind) => ({ ...kind, money: yuan(available(me, kind.iden as Fund)) })),
  txzczh: payouts(me),
  wages_tx_types: FOR_WAGES,
  ye_help: '手续费从结算金额中扣除。充值赠送的金额只能消费，不能结算。工资只能结算到银行账户。',
  button_text: '',
})

/** So long it takes, in seconds. */
const REVIEW = 2 * HOUR

/** Takes money out of a fund. It is held until somebody has looked at it. */
export function withdraw(me: Member, form: { money: string; pay: string; iden: string }) {
  const fund = fundIn(me, WITHDRAWABLE, form.iden)
  const { title } = payouts(me).find(({ title, value }) => title === form.pay && value) ?? refuse('请先设置结算账户')
  if (fund === 'wages' && title !== FOR_WAGES) refuse('工资只能结算到银行账户')
  const amount = amountOf(form.money)
  if (amount > available(me, fund) && amount <= balance(fundOf(me, fund))) refuse('充值赠送的金额只能消费，不能结算')
  const id = newId()
  const oid = `W${now()}${id}`
  const leg = { from: fundOf(me, fund), to: held(id), amount }
  book(`withdraw ${id}`, [leg], { title: `结算到${title}`, cause: '提现', oid })
  const real_money = yuan(afterFees(amount, FEES.ye_fee, FEES.gys_fee))
  const row = { id, oid, status: '审核中', money: yuan(amount), real_money, pay: title, created_time: now() }
  withdrawals(me).unshift(row)
  at(now() + REVIEW, id, () => {
    if (payOut(row)) tell(me, '资金变动', `${real_money} 元已结算到${title}`, '', '/pages/pay/record/record?types=2')
  })
  return row
}

type Withdrawal = ReturnType<typeof withdrawals>[number]
/** The bank gets what is left of it after the fees. Answers whether it does now. */
export function payOut(row: Withdrawal) {
  const { id, oid } = row
  const real = fen(row.real_money)
  const legs: Leg[] = [
    { from: held(id), to: 'outside', amount: real },
    { from: held(id), to: 'income', amount: fen(row.money) - real },
  ]
  const isNew = book(`withdrawn ${id}`, legs, { title: '结算成功', cause: '提现', oid })
  if (isNew) row.status = '结算成功'
  return isNew
}
/** All of it comes back. */
export function turnDown(row: Withdrawal) {
  const { id, oid } = row
  const legs = reversed(legsOf(`withdraw ${id}`))
  if (book(`withdrawn ${id}`, legs, { title: '结算退回', cause: '退款', oid })) row.status = '退款成功'
}
