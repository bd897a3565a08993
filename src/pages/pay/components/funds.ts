import type { fundKind } from '@/api/pay'
import type { Check } from '@/common/forms/submits'
import { fen, isAmount } from '@/domain/money'

export type Fund = typeof fundKind

/** What must hold before so much leaves a fund. */
export const checksOf = (money: string, fund: Fund | undefined): Check[] => [
  [isAmount(money), '请输入资金数量', 'money'],
  [fund && fen(money) <= fen(fund.money), `可用${fund?.title}不足`, 'money'],
]
