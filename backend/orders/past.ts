import { userAddress } from '@/api/user'
import { type Fen, fen } from '@/domain/money'
import { AFTERCARE, type Status } from '@/domain/order'
import { RETURN } from '@/domain/order-return'
import { KIND } from '@/domain/product'
import { fromJson, parts as listed } from '@/domain/record'
import { soonest, visitDays } from '@/domain/worker'
import { addressesOf } from '~/accounts/addresses'
import { type Member, memberById } from '~/accounts/members'
import { readNotices } from '~/accounts/notices'
import { forget, hurry } from '~/alarms'
import { piecesIn } from '~/catalogue/pieces'
import { partsOf } from '~/checkout/pricing'
import { ago, HOUR, now } from '~/clock'
import { askAgain, endAgain } from '~/home-services/aftercare'
import { isElsewhere } from '~/home-services/busy'
import { addExtra } from '~/home-services/extras'
import { arrived, pay } from '~/money/payments'
import { buyCards, cardsOf, claimCard, give, useCard } from '~/promotions/gift-cards'
import { newId } from '~/rows'
import { table } from '~/seed'
import { returnsTo } from './delivery'
import { settleIfDue } from './effects'
import { STEPS } from './flows'
import { isOpen, proceed } from './moves'
import { type Order, orders } from './order'
import { place, type Wanted } from './placing'
import { askForReturn, decideReturn, returnOf, sendBack, wasSent } from './returns'
import { say } from './reviews'
import { RETURNABLE } from './settling'
import { ownerOf } from './sides'

/** What has been ordered before anybody came to look. Its README tells how to read it. */
const past = table('orders', {
  uid: 0,
  goods: '',
  price: '',
  piclink: '',
  steps: '',
  helper: 0,
  back: '',
  review: '',
  also: '',
})
type Past = (typeof past)[number]

/** "73未支付": so many hours ago. */
const stepsOf = ({ steps }: Past) =>
  listed(steps).map((step) => {
    const hours = Number.parseFloat(step)
    return { seconds: hours * HOUR, status: step.slice(String(hours).length) as Status | '凭证' }
  })

/** Where neighbours live, as far as anybody has asked: not far from the canal. */
function homeOf(member: Member): typeof userAddress {
  const known = addressesOf(member).find(({ is_show }) => is_show)
  const { nickname: name, tel, province, city, area, town, id } = member
  const [latitude, longitude] = [30.306 + ((id * 37) % 40) / 2000, 120.126 + ((id * 53) % 50) / 1600]
  const place = { latitude: latitude.toFixed(5), longitude: longitude.toFixed(5), address: `橹声街 ${id} 号` }
  return known ?? { ...userAddress, name, tel, province, city, area, town, ...place }
}
/** Nobody comes from another town to repair something. */
const atHome = (home: typeof userAddress) =>
  home.city === '杭州市' ? home : { ...home, province: '浙江省', city: '杭州市', area: '拱墅区', town: '拱宸桥街道' }

/** The hours in which whoever comes has nothing else to do. */
function freeDays(from: number, one: Past) {
  const helper = one.helper || fromJson(one.also, { helper: 0 }).helper
  const isFree = ({ time }: { time: number }) => !helper || !isElsewhere(helper, [time, time + HOUR])
  return visitDays(from).map((day) => ({ ...day, hours: day.hours.filter(isFree) }))
}
/** When somebody came, or is to come: one after another, from now on. */
function visitTime(one: Past) {
  const steps = stepsOf(one)
  const present = now() + steps[0]!.seconds
  const begun = steps.find(({ status }) => status === '服务中')
  const wasCalledOff = steps.at(-1)!.status === '已取消'
  const free = freeDays(wasCalledOff ? now() : present, one).flatMap(({ hours }) => hours)
  return begun ? Math.floor((present - begun.seconds) / 1800) * 1800 : free[(past.indexOf(one) * 5) % free.length]!.time
}

/** What workers did beyond what was booked, "换角阀=35", of which the first is paid; and why they had to come again. */
const visits = { extras: [''], again: '' }
const visitsOf = ({ also }: Past) => fromJson(also, visits)

/** Products, or something else by its title. */
function orderOf(one: Past): Wanted {
  const { uid, goods, price, piclink, also } = one
  const buyer = memberById(uid)!
  const {
    mid = 0,
    item: pid = 0,
    extras,
    again,
    ...more
  } = fromJson(also, {} as Partial<Wanted & typeof visits> & { mid?: number; item?: number })
  const base = { uid, to: homeOf(buyer), ...more }
  if (!/^\d{4}/.test(goods)) {
    const kind = more.kind ?? KIND.fee
    return {
      ...base,
      // the worker is there already
      ...(kind === KIND.extraHour && { more: { receiving_time: now(), ...more.more } }),
      kind,
      money: fen(more.more?.contract_phase1 ?? price),
      lines: goods ? [{ pid, types: kind, title: goods, piclink, price: fen(price), number: 1 }] : [],
    }
  }
  const cart = piecesIn(goods).map(({ product, iden, number }) => ({
    ...{ id: newId(), sid: product.sid, pid: product.id, iden, number, mid, created_time: now() },
    group_id: more.group ? '0' : '',
    leads: more.more?.solitaire_is_regimental,
  }))
  const [part] = partsOf(buyer, cart) as [ReturnType<typeof partsOf>[number]]
  const { sid, kind, way, lines, freight, delivery_date } = part
  for (const line of lines) if (price) line.price = fen(price)
  const value = price ? fen(price) : part.goods
  const isCollected = more.way === 'counter' || more.way === 'point'
  return {
    sid,
    kind,
    way,
    lines,
    ...base,
    ...(kind === KIND.service && { to: atHome(base.to) }),
    more: { delivery_date, ...(kind === KIND.service && { receiving_time: visitTime(one) }), ...more.more },
    freight: isCollected ? (0 as Fen) : freight,
    money: (value + (isCollected ? 0 : freight)) as Fen,
  }
}

function go(one: Past, order: Order, status: Status | '凭证', helper: Member | undefined) {
  const { extras, again } = visitsOf(one)
  const buyer = memberById(order.uid)!
  const visit = order.more.receiving_service_ar?.at(-1)
  const shown = 'photo/21.webp'
  if (status === '售后中') {
    const last = stepsOf(one).at(-1)!
    const from = now() + (last.status === status ? last.seconds : 0) // what is still open is to come
    const asked = { receiving_remark: again, receiving_time: soonest(freeDays(from, one), from)!.time }
    return askAgain(buyer, String(order.id), { ...asked, receiving_piclink: shown })
  }
  if (order.status === '售后中' && visit) {
    const done = { status: AFTERCARE.done, receiving_complete_piclink: shown }
    return endAgain(helper!, String(visit.id), 'helper', done)
  }
  if (status === '凭证') return void pay(buyer, order.id, { pay_id: 5, offline: 'pay/transfer.webp' })
  if (order.due && status !== '已取消') arrived(pay(buyer, order.id, { pay_id: 2 }).prepay_id)
  const step = STEPS.find((one) => one.to === status && isOpen(order, one))
  const [side = 'clock'] = step?.by ?? []
  if (order.status !== status) proceed(order, side, status, side === 'buyer' ? buyer : helper)
  if (status === '服务中') {
    for (const extra of extras) addExtra(helper!, String(order.id), ...(extra.split('=') as [string, string]))
    const [first] = order.more.receiving_additions_ar ?? []
    if (first) arrived(pay(buyer, first.id, { pay_id: 2 }).prepay_id)
  }
  if (order.status !== status) throw new Error(`${order.lines[0]?.title} is ${order.status}, not ${status}`)
}

/** What leads to the code at which a return stands. */
const DECISIONS: Record<number, number[]> = {
  [RETURN.none]: [RETURN.none],
  [RETURN.allowed]: [RETURN.allowed],
  [RETURN.sentBack]: [RETURN.allowed, RETURN.sentBack],
  [RETURN.refunded]: [RETURN.allowed, RETURN.sentBack, RETURN.refunded],
}
/** `step`: so many seconds lie between what one side does and the other. */
function giveBack(order: Order, back: string, step: number) {
  const [row] = order.lines as [Order['lines'][number]]
  const [buyer, owner, id] = [memberById(order.uid)!, ownerOf(order.sid), order.lines.map((one) => one.id).join('@')]
  const sent = wasSent(order)
  const [number, return_instructions = '和页面上的颜色差得有点多。'] = back.split('：')
  const code = Number(number)
  const why = { return_reason: sent ? '与描述不符' : '不想要了', return_instructions, pic: '' }
  askForReturn(buyer, id, { ...why, types: code === RETURN.refundAsked ? '2' : '1' }, order.id + 9)
  const decide = (next: number) => {
    const admin_remark = next === RETURN.none ? '商品已使用，影响二次销售。' : ''
    const answer = { ...returnsTo(order.sid), admin_remark }
    if (next === RETURN.sentBack) sendBack(buyer, id, { return_mail: '圆舟速运', return_oid: `YZ${now()}` })
    else if (owner) decideReturn(owner, String(returnOf(row)!.id), { ...answer, status: String(next) })
    else hurry(order.id)
  }
  const decisions = (sent ? DECISIONS[code] : DECISIONS[code]?.slice(-1)) ?? []
  for (const [i, next] of decisions.entries()) ago(-step * (i + 1), () => decide(next)) // that much later
}

/** The same after each start, so that an address can name it. */
const idOf = (one: Past) => 10_000 + 10 * (past.indexOf(one) + 1)

function play(one: Past) {
  const [first, ...rest] = stepsOf(one)
  const order = ago(first!.seconds, () => place({ ...orderOf(one), id: idOf(one) }))
  const helper = memberById(one.helper)
  for (const { seconds, status } of rest) ago(seconds, () => go(one, order, status, helper))
  const last = rest.at(-1)?.seconds ?? 0
  if (one.back) ago(last / 2, () => giveBack(order, one.back, last / 8))
  for (const line of order.lines) {
    if (one.review) ago(last / 2, () => say(order, line, 5, one.review))
  }
  const { complete_time } = order.times
  ago(Math.max(now() - complete_time - RETURNABLE, 0), () => settleIfDue(order))
  for (const { id } of [order, ...order.lines]) forget(id) // it stays as it is, for whoever comes to look
}

/** Gift cards: some left, one used, and of those given away one claimed, one that came back and one that waits. */
function playCards(me: Member, friend: Member) {
  const id = 70_100 + me.id
  ago(140 * HOUR, () => arrived(pay(me, buyCards(me, '1', 6, id), { pay_id: 2 }).prepay_id))
  const [used, claimed, returned, waiting] = cardsOf(me, 0).map((card) => card.id)
  ago(130 * HOUR, () => useCard(me, used!))
  ago(120 * HOUR, () => claimCard(friend, give(me, claimed!, String(id))))
  ago(90 * HOUR, () => give(me, returned!))
  ago(5 * HOUR, () => give(me, waiting!))
}

const [shopper, merchant] = [memberById(1)!, memberById(2)!]
// once, however often this file is loaded
if (!orders.size) {
  for (const one of [...past].sort((a, b) => stepsOf(b)[0]!.seconds - stepsOf(a)[0]!.seconds)) play(one)
  playCards(shopper, merchant)
  playCards(merchant, shopper)
  // what is older they have read
  for (const member of [shopper, merchant]) ago(3 * HOUR, () => readNotices(member, 2))
}
