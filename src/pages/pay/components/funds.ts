import type { fundKind } from '@/api/pay'
import type { Check } from '@/common/forms/submits'
import type { Purpose } from '@/components/pay/password'
import { fen, isAmount, unitOf, yuan } from '@/domain/money'

export type Fund = typeof fundKind

/** What must hold before so much leaves a fund. */
export const checksOf = (money: string, fund: Fund | undefined): Check[] => [
  [isAmount(money), '请输入资金数量', 'money'],
  [fund && fen(money) <= fen(fund.money), `可用${fund?.title}不足`, 'money'],
]

/** What stands above the pay password when so much leaves a fund. */
export const purposeOf = (title: string, money: string, fund: Fund): Purpose => ({
  title,
  sum: yuan(fen(money)),
  unit: unitOf(fund.iden, fund.title),
})
