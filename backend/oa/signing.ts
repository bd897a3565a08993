/** The customer signs, and that is an order: paid in the instalments that were agreed. */
import { PLANS } from '@/domain/contract'
import { fen } from '@/domain/money'
import { KIND } from '@/domain/product'
import { fromJson, type Id } from '@/domain/record'
import { useProof } from '~/accounts/codes'
import { type Member, memberById } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { now } from '~/clock'
import { refuse } from '~/core'
import { orderPage } from '~/orders/order'
import { place } from '~/orders/placing'
import { uploaded } from '~/outside/uploads'
import { type Contract, contractFor, pagesOf } from './contracts'

/**
 * Whoever reads the contract and has the code for its number signs, also on the phone of who has drawn it up. Keeps the
 * signed pages; answers the customer's order, and the same one when they are sent once more.
 */
export function sign(me: Member, id: Id, piclink: string): number {
  const contract = contractFor(me, id)
  if (contract.oid) return contract.oid
  if (contract.is_check !== 1) refuse('合同审核中')
  const pages = fromJson(piclink, [''])
  if (pages.length !== pagesOf(contract) || !pages.every((path) => uploaded(`/${path}`)))
    refuse('合同上传失败，请重新签约')
  if (!useProof(me, contract.company_tel)) refuse('短信验证失败,请重新认证')
  const order = place(asOrder(contract))
  Object.assign(contract, { is_check: 2, deal_time: now(), piclink, oid: order.id })
  const [buyer, author] = [memberById(contract.uid)!, memberById(contract.staff_id)]
  const page = `/pages/oa/contractinfo/contractinfo?id=${contract.id}`
  if (author) tell(author, '订单消息', '客户已签约', `${contract.company_name} ${contract.contract_tit}`, page)
  const why = `${contract.contract_tit}，非本人同意的可在付款前取消订单`
  if (buyer !== me) tell(buyer, '订单消息', '合同已以您的名义签约', why, orderPage(order.id))
  return order.id
}

/** What is sold by contract is got in for it: it comes from no shelf. */
function asOrder({ uid, staff_id, goods, pay_types, phase_1, phase_2, phase_3, phase_4 }: Contract) {
  const planned = [phase_1, phase_2, phase_3, phase_4].slice(0, PLANS.indexOf(pay_types) + 1)
  return {
    uid,
    kind: KIND.contract,
    clerk: { uid: staff_id, role: 'staff' },
    lines: goods.map((line) => ({ ...line, types: KIND.contract, price: fen(line.price) })),
    money: fen(phase_1),
    more: Object.fromEntries(planned.map((amount, i) => [`contract_phase${i + 1}`, amount])),
  } as const
}
