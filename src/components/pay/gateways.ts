import { gatewayAnswer, type payResult } from '@/api/pay'
import { shaped } from '@/domain/record'

/** How the charge of a scanned code stands. Refused ones stay open at the gateway until they are called off. */
export type Charge = { is: 'paid' | 'waiting' | 'refused' | 'failed'; text: string }

const charge = (is: Charge['is'], text = ''): Charge => ({ is, text })
const refused = (text: string) => charge('refused', text || '支付失败')

/** Which gateway has taken the code: one of them takes both kinds. */
export function gatewayOf(iden: string, answer: Pick<typeof payResult, 'is_wx_code' | 'is_alipay_code'>) {
  if (iden === 'wechat_code' || (iden === 'pay_code' && answer.is_wx_code === 1)) return 'wechat'
  if (iden === 'alipay_code' || (iden === 'pay_code' && answer.is_alipay_code === 1)) return 'alipay'
  return undefined
}
export type Gateway = NonNullable<ReturnType<typeof gatewayOf>>

/** What a gateway answers to a scanned code. */
export function charged(gateway: Gateway, data: unknown): Charge {
  const answer = shaped(data, gatewayAnswer)
  if (gateway === 'alipay') return alipay(answer.alipay_trade_pay_response, true)
  const { return_code, result_code, err_code, err_code_des } = answer
  if (return_code !== 'SUCCESS') return charge('failed')
  if (result_code === 'SUCCESS') return charge('paid')
  if (result_code !== 'FAIL') return charge('failed')
  const waits = ['SYSTEMERROR', 'BANKERROR', 'USERPAYING'].includes(err_code)
  return waits ? charge('waiting', err_code_des) : refused(err_code_des)
}

/** What it answers when it is asked again. */
export function queried(gateway: Gateway, data: unknown): Charge {
  const answer = shaped(data, gatewayAnswer)
  const { alipay_trade_query_response: trade, return_code, result_code, trade_state } = answer
  if (gateway === 'alipay') return alipay(trade, trade.trade_status === 'TRADE_SUCCESS')
  if ([return_code, result_code, trade_state].every((one) => one === 'SUCCESS')) return charge('paid')
  return trade_state === 'USERPAYING' ? charge('waiting') : refused(answer.trade_state_desc || answer.return_msg)
}

function alipay({ code, sub_msg }: { code: string; sub_msg: string }, done: boolean) {
  if (code === '10000' && done) return charge('paid')
  return code === '10003' || code === '20000' ? charge('waiting') : refused(sub_msg)
}
