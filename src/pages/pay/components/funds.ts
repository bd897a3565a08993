import type { cashFlowRow, fundKind } from '@/api/pay'
import type { Check } from '@/common/forms/submits'
import { fen, isAmount } from '@/domain/money'

export type Fund = typeof fundKind

/** The wallet tells thousandths: a share of a small sum may be less than a cent. */
export const exact = (amount: string) => (Number(amount) || 0).toFixed(3)
export const movedOf = ({ types, money }: Pick<typeof cashFlowRow, 'types' | 'money'>) =>
  `${types === 1 ? '+' : '-'}${exact(money)}`

/** What must hold before so much leaves a fund. */
export const checksOf = (money: string, fund: Fund | undefined): Check[] => [
  [isAmount(money), '请输入资金数量', 'money'],
  [fund && fen(money) <= fen(fund.money), `可用${fund?.title}不足`, 'money'],
]
