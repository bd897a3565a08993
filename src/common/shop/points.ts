import { fen, yuan } from '@/domain/money'
import { store } from '@/store'

/** What points would take off, in words; nothing when that is nothing. */
export function pointsOffer({ integral_dk_per, integral_dk_money }: Record<`integral_dk_${'per' | 'money'}`, string>) {
  const name = store.baseConfig.shop.integral_cn || '积分'
  return fen(integral_dk_money) > 0 && `可用${Number(integral_dk_per)}${name}抵扣${yuan(fen(integral_dk_money))}元`
}
