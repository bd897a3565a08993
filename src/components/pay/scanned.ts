import { getPay, type PayForm, type payChannel } from '@/api/pay'
import { inFront } from '@/common/forms/submits'
import { callScan } from '@/common/phone/scanning'
import { confirm } from '@/common/popups/popups'
import { loading, toast } from '@/common/popups/toasts'
import type { Id } from '@/domain/record'
import { type Page, replace, stack } from '@/engine'
import { charged, type Gateway, gatewayOf, queried } from './gateways'
import { type Payable, showList, showResult, submit } from './kinds'
import type { End } from './paying'

/** Whoever takes the money scans the payment code of whoever pays. */
export const takesCode = ({ iden }: { iden: string }) => ['wechat_code', 'alipay_code', 'pay_code'].includes(iden)

const QUERY = { wechat: getPay.orderPayWxQuery, alipay: getPay.orderPayAlipayQuery }
const CALL_OFF = { wechat: getPay.orderPayWxCancel, alipay: getPay.orderPayAlipayCancel }
const ASKS = 30

/** Calling off a charge may leave another order in place of the one that was to be paid. */
const successors = new Map<string, Id>()
export function current<W extends Payable>(what: W): W {
  const next = 'order_id' in what && successors.get(String(what.order_id))
  return next ? current({ ...what, order_id: next }) : what
}

/** Scans the code, charges it, and asks until whoever pays has confirmed on their own phone. */
export async function charge(page: Page, what: Payable, { iden }: typeof payChannel, form: PayForm): Promise<End> {
  const code = await callScan()
  if (!code) return 'nothing'
  const ended = await loading('支付中', async (say) => {
    const reply = await submit(what, { ...form, code })
    if (reply.code !== 200) return reply.code ? 'nothing' : 'unclear'
    const answer = reply.result
    const gateway = gatewayOf(iden, answer)
    if (!gateway) {
      await inFront(page, 1500)
      return answer.is_pay === 1 ? () => showResult(what, answer) : failed('支付失败，请重新选择支付方式')
    }
    const trade = { id: 'order_id' in what ? what.order_id : answer.id, oid: answer.oid }
    let now = charged(gateway, answer.data)
    for (let asks = 0; now.is === 'waiting'; asks++) {
      if (now.text) say(now.text)
      await inFront(page, 5000)
      if (!stack().includes(page)) return 'unclear'
      if (asks === ASKS) return callOff(what, gateway, trade, '支付超时，撤销支付中')
      const next = await QUERY[gateway](trade)
      if (next.code !== 200 || gatewayOf('pay_code', next.result) !== gateway) return 'unclear'
      trade.oid = next.result.oid || trade.oid
      now = queried(gateway, next.result.data)
    }
    if (now.is === 'failed') return failed('支付失败')
    if (now.is === 'refused') return { refused: now.text, gateway, trade } as const
    await inFront(page, 1000)
    const { id } = answer
    return () => (what.types === 'staffOrder' ? replace('/pages/pay/paystatus/paystatus', { id }) : showList(what, id))
  })
  if (typeof ended !== 'object') return ended
  await confirm({ content: ended.refused, confirmText: '撤销支付', cancelText: false })
  return callOff(what, ended.gateway, ended.trade)
}

async function callOff(what: Payable, gateway: Gateway, trade: { id: Id; oid: string }, text = '撤销支付中') {
  const { code, result } = await loading(text, CALL_OFF[gateway](trade))
  if (code !== 200) return 'unclear' // it may have been paid meanwhile
  if ('order_id' in what && result.id) successors.set(String(what.order_id), result.id)
  return failed('撤销成功，请重新选择支付方式')
}

function failed(text: string) {
  toast(text)
  return 'nothing' as const
}
