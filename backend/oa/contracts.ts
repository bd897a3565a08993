/** Contracts between the company and a customer: drawn up by staff, looked at by the platform, signed by the customer. */
import { type contractDraft, type contractInfo, type contractRow, contractTerms } from '@/api/oa'
import { PLANS } from '@/domain/contract'
import { fen, type Yuan, yuan } from '@/domain/money'
import { hiddenNumber } from '@/domain/person'
import { type Id, parts, same } from '@/domain/record'
import { says } from '@/domain/search'
import { awaitDecision, openApplications } from '~/accounts/applications'
import { type Member, memberById, publicProfileOf } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { piecesIn } from '~/catalogue/pieces'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import office from '~/data/office.json'
import { moneyBack, paidFor } from '~/orders/contracts'
import { type Line, type Order, orders } from '~/orders/order'
import { findRow } from '~/rows'
import { table } from '~/seed'
import { mayCall } from '~/staff/customers'
import { priced } from '~/staff/past'
import { ledBy, nameOf, rolesOf } from '~/staff/roles'
import { scanned } from './scans'

type Product = (typeof contractInfo)['product'][number]
export type Contract = typeof contractTerms & {
  id: number
  staff_id: number
  is_check: number
  admin_remark: string
  created_time: number
  /** What the template asks for, by its `iden`. */
  field: Record<string, string>
  goods: Product[]
  /** The signed pages as JSON, and when that was. */
  piclink: string
  deal_time: number
  /** What signing it has ordered; -1: that was refunded before anybody came to look. */
  oid: number
  /** The latest first. */
  readers: { who: Member; time: number }[]
}

export const templates = office.templates.map(({ id, text }) => ({ id, text }))
const templateOf = (id: Id) => findRow(office.templates, id)
export const fieldsOf = (id: Id) => templateOf(id).custom

// ---- those of the demo world

/** "site=橹声苑 9 幢;start=签字后一周内" */
const fieldIn = (text: string) => Object.fromEntries(text.split(';').map((one) => one.split('=') as [string, string]))
type Bought = Pick<Line, 'title' | 'price' | 'number'> & Partial<Line>
export const ordered = (lines: Bought[]): Product[] =>
  lines.map(({ piclink = '', title, sku_cn = '', price, number }) => {
    return { piclink, title, sku_cn, price: yuan(price), number }
  })
const phasesIn = ({ more }: Order) =>
  [more.contract_phase1, more.contract_phase2, more.contract_phase3, more.contract_phase4].flatMap((one) => one || [])

const past = {
  ...contractTerms,
  id: 0,
  staff_id: 0,
  oid: 0,
  hours_ago: 0,
  is_check: 0,
  phases: '',
  goods: '',
  field: '',
}
export const contracts = table('contracts', past)
  .map(({ hours_ago, phases, goods, field, ...row }): Contract => {
    const order = orders.get(row.oid)
    const plan = order ? phasesIn(order) : (parts(phases) as Yuan[])
    const [phase_1 = yuan(0), phase_2 = yuan(0), phase_3 = yuan(0), phase_4 = yuan(0)] = plan
    const buyer = memberById(row.uid)!
    if (row.is_check) buyer.is_contract = 1
    const deal_time = row.is_check === 2 ? now() - (hours_ago - 2) * HOUR : 0
    return {
      ...row,
      ...{ phase_1, phase_2, phase_3, phase_4 },
      money: yuan(plan.reduce((sum, one) => sum + fen(one), 0)),
      pay_types: PLANS[plan.length - 1]!,
      contract_tit: templateOf(row.contract_id).text,
      username: buyer.username,
      u_tel: buyer.tel,
      admin_remark: '',
      created_time: now() - hours_ago * HOUR,
      field: fieldIn(field),
      goods: ordered(order?.lines ?? priced(buyer, piecesIn(goods)).flatMap(({ lines }) => lines)),
      piclink: '',
      deal_time,
      readers: deal_time ? [{ who: buyer, time: deal_time - 300 }] : [],
    }
  })
  .sort((a, b) => b.created_time - a.created_time)

// ---- the platform's look at them

/** Nobody needs to look at it any more. */
export function withdraw({ id }: Contract) {
  for (const one of openApplications) if (one.kind === REVIEW && one.id === id) openApplications.delete(one)
}
const REVIEW = '合同审核'
/** Until the platform has said yes, nobody can sign; what it refuses stays with its author. */
export function review(contract: Contract) {
  withdraw(contract)
  contract.admin_remark = ''
  const title = `${contract.company_name} ${contract.contract_tit}`
  const who = nameOf(contract.staff_id)
  awaitDecision({ id: contract.id, kind: REVIEW, title, who }, (refusal) => {
    const page = `/pages/oa/contractinfo/contractinfo?id=${contract.id}`
    const author = memberById(contract.staff_id)
    if (author) tell(author, '审核通知', `合同审核${refusal ? '未通过' : '已通过'}`, refusal || title, page)
    contract.admin_remark = refusal
    if (refusal) return
    contract.is_check = 1
    const buyer = memberById(contract.uid)
    if (!buyer) return
    buyer.is_contract = 1
    tell(buyer, '订单消息', '您有一份合同待签字', title, page)
  })
}
for (const contract of contracts) if (!contract.is_check) review(contract)

// ---- who reads them

/** Its author, whoever manages that one, and from the platform's yes on the customer. */
const isFor = (me: Member, { staff_id, uid, is_check }: Contract) =>
  staff_id === me.id || ledBy(me).some((one) => one.uid === staff_id) || (uid === me.id && is_check > 0)

function asRow(me: Member, contract: Contract): typeof contractRow {
  const { field, goods, piclink, deal_time, oid, readers, ...row } = contract
  const shown = row.uid === me.id || mayCall(me, row.uid) ? (number: string) => number : hiddenNumber
  const [username, u_tel] = [shown(row.username), shown(row.u_tel)]
  return { ...row, username, u_tel, avatar: memberById(row.uid)?.avatar ?? '', tel: u_tel }
}
export const contractsOf = (me: Member, { title, is_check }: Record<'title' | 'is_check', string>) =>
  contracts
    .filter((one) => isFor(me, one) && (!is_check || same(one.is_check, is_check)))
    .filter(({ name, company_name, contract_tit }) => says(title, name, company_name, contract_tit))
    .map((one) => asRow(me, one))

export function contractFor(me: Member, id: Id) {
  const found = findRow(contracts, id)
  return isFor(me, found) ? found : refuse('您没有权限查看该合同')
}
/** For whoever changes it. */
export function draftOf(me: Member, id: Id): typeof contractDraft {
  const contract = contractFor(me, id)
  if (!rolesOf(me).includes('staff')) refuse('您还不是运营员工')
  return { ...contract.field, ...asRow(me, contract), product: JSON.stringify(contract.goods) }
}

/** How many pages the paper has: what was agreed, what was bought, and what else there is to know. */
export function pagesOf({ contract_id }: Contract) {
  const { pages, custom } = templateOf(contract_id)
  return pages.length + 1 + Number(custom.length > 0) + Number(office.collection.length > 0)
}

function orderState({ oid }: Contract): Pick<typeof contractInfo, 'oid' | 'order'> {
  const order = orders.get(oid)
  if (!order) return { oid, order: null }
  const back = moneyBack(order)
  const { status, more, times } = order
  return {
    oid: back > 0 && back === paidFor(order) ? -1 : oid,
    order: {
      status,
      return_order: yuan(back),
      contract_time1: more.contract_time1 ?? 0,
      pay_time: times.pay_time,
    },
  }
}

/** All of it, and who else has read it. Customers leave a note that they have. */
export function wholeOf(me: Member, id: Id): typeof contractInfo {
  const contract = contractFor(me, id)
  if (contract.is_check === 2) contract.piclink ||= scanned(contract, templateOf(contract.contract_id))
  const { goods: product, field, piclink, deal_time, readers } = contract
  if (contract.staff_id !== me.id && readers[0]?.who !== me) readers.unshift({ who: me, time: now() })
  const { text, custom, pages } = templateOf(contract.contract_id)
  return {
    ...asRow(me, contract),
    ...orderState(contract),
    ...{ custom, field, product, piclink, deal_time },
    template: { ...office.seller, title: text },
    footprint: readers.map(({ who, time }) => ({ ...publicProfileOf(who), sex: who.sex, created_time: time })),
    proper: pages.map((content) => ({ content })),
    product_ar: product,
    collection: office.collection,
  }
}
