import type { soldOrder } from '@/api/shareholder'
import { PHASES } from '@/domain/instalments'
import { fen } from '@/domain/money'
import type { OrderInfo } from '@/domain/order'
import { timeText } from '@/domain/time'

type Buyer = Pick<typeof soldOrder, 'uid_cn' | 'uid_nick' | 'tel'>
/** Who has bought something; the name that the server tells ends with the phone number: "沈青(13800138000)". */
export function buyerOf({ uid_cn, uid_nick, tel }: Buyer) {
  const [, name = uid_cn, number = ''] = /^(.*?)[(（](.+?)[)）]/.exec(uid_cn) ?? []
  return { name: uid_nick || name || '---', tel: number || tel || '---' }
}

/** The instalments of a contract, with what has become of each. */
export function phasesOf(order: OrderInfo) {
  return ([1, 2, 3, 4] as const).flatMap((nth) => {
    const money = order[`contract_phase${nth}`]
    const account = order[`contract_pay${nth}`]
    const time = order[`contract_time${nth}`]
    const state = time ? `已支付(${account}) [${timeText(time)}]` : account ? `待审核(${account})` : '待支付'
    return fen(money) > 0 ? [{ name: PHASES[nth - 1]!, money, state }] : []
  })
}
