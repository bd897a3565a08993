import type { auctionOrder } from '@/api/order'
import { type Fen, fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { allowedBid, type auctionBid, type auctionInfo, auctionStage } from '@/domain/promotion'
import { addressesOf } from '~/accounts/addresses'
import { type Member, memberById, members, profileOf } from '~/accounts/members'
import { at } from '~/alarms'
import { type Product, products } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { shopOf } from '~/merchant/shops'
import { allOrders, type Order, orderOf } from '~/orders/orders'
import { place } from '~/orders/placing'
import { findRow, newId } from '~/rows'

type Bid = typeof auctionBid & { uid: number }
interface Auction {
  product: Product
  opens: number
  /** Newest first. */
  bids: Bid[]
  /** So often the neighbours have bid. */
  calls: number
  /** What it was sold with. */
  order?: Order
}
const goods = products.filter(({ types }) => types === KIND.auction)

/** An auction is open for four hours of six; the next one of the same thing follows. */
const ROUND = 6 * HOUR
const OPEN = 4 * HOUR
const auctions = new Map<Product, Auction>()
const begin = (product: Product, opens: number): Auction => ({ product, opens, bids: [], calls: 0 })
/** Rounds that are over, for those who have taken part. */
const over: Auction[] = []

const left = ({ opens, order }: Auction) => (order ? 0 : Math.max(opens + OPEN - now(), 0))
/** Bids raise it; where the price falls, it does so every twenty minutes until somebody takes it. */
function priceOf({ product, opens, bids }: Auction) {
  const falls = product.auction_types ? Math.floor(Math.max(now() - opens, 0) / 1200) : 0
  return Math.max(fen(bids[0]?.rear_price ?? product.starting_price) - falls * product.step * 100, 1) as Fen
}

function offer(auction: Auction, bidder: Member, price: Fen, created_time = now()) {
  auction.bids.unshift({ id: newId(), uid: bidder.id, ...profileOf(bidder), rear_price: yuan(price), created_time })
}

const START = now()
/** The neighbours bid every forty minutes before the end; in what was on lately the demo shopper has been the first. */
function callNeighbours(auction: Auction) {
  const { product, opens } = auction
  const due = product.auction_types ? 0 : Math.floor((Math.min(now(), opens + OPEN - 1) - opens) / 2400)
  const isLately = opens <= START && opens > START - OPEN - ROUND
  for (; auction.calls < due; auction.calls++) {
    const n = auction.calls
    const neighbour = members[3 + ((product.id * (n + 2)) % 55)]!
    for (const bidder of !n && isLately ? [members[0]!, neighbour] : [neighbour])
      offer(auction, bidder, allowedBid(terms(auction), priceOf(auction)), opens + n * 2400 + 600)
  }
  return auction
}

/** What is sold before its time is up comes again as soon as it is paid for, or given up: there is another piece. */
function again(auction: Auction) {
  const { product, opens, calls, order } = auction
  if (!order || opens + OPEN <= now()) return auction
  over.unshift(auction)
  product.stock = 1
  const next = { ...begin(product, opens), calls }
  auctions.set(product, next)
  return next
}

/** The auction of a product as it stands now. */
function auctionOf(product: Product): Auction {
  const shift = goods.indexOf(product) * 2 * HOUR
  const opens = Math.floor((now() - shift) / ROUND) * ROUND + shift + ROUND - OPEN
  const known = auctions.get(product)
  if (known?.opens === opens) return callNeighbours(known.order?.status === '未支付' ? known : again(known))
  const last = known ?? begin(product, opens - ROUND)
  const isKnown = over.some((one) => one.product === product && one.opens === last.opens && !one.order)
  if (!isKnown) over.unshift(callNeighbours(last))
  const auction = begin(product, opens)
  product.stock = 1
  auctions.set(product, auction)
  return callNeighbours(auction)
}

function terms(auction: Auction): typeof auctionInfo {
  const { product, opens, bids, order } = auction
  const open = opens <= now()
  return {
    id: product.id,
    auction_title: order ? '已成交' : open ? '拍卖中' : '未开始',
    auction_countdown: open ? left(auction) : opens - now(),
    auction_types: product.auction_types,
    auction_price: yuan(priceOf(auction)),
    auction_amplitude: yuan(product.step * 100),
    auction_amplitude_max: yuan(product.step * 500),
    all_limit_buy: yuan(fen(product.starting_price)),
    auction_margin: yuan(fen(product.auction_margin)),
    margin: yuan(0),
    auction_yj: yuan(0),
    auction_open_time: opens,
    auction_end_time: OPEN / 60,
    auction_number: bids.length,
    cy_number: 0,
    auction: bids.slice(0, 3),
  }
}

const byId = (id: string) => auctionOf(findRow(goods, id))
/** Where somebody has bid. */
export const takesPart = (me: Member) =>
  goods.filter((product) => auctionOf(product).bids.some(({ uid }) => uid === me.id))

export function auctionTerms(product: Product) {
  const { auction_number, auction_price, auction_title, auction_countdown } = terms(auctionOf(product))
  return { auction_number, auction_price, auction_title, auction_countdown }
}
export const bidsOf = (id: string) => byId(id).bids
export const auction = (id: string, user?: Member): typeof auctionInfo => ({
  ...terms(goods.some((product) => String(product.id) === id) ? byId(id) : refuse('拍卖已结束', 404)),
  ...(user && { margin: yuan(fen(user.margin)), cy_number: takesPart(user).length }),
})

/** Where the winner wants it; until then it would go to the default address. */
export function sendWon(me: Member, id: string, address: string) {
  const order = orderOf(me, id, 'buyer')
  if (order.kind !== KIND.auction || order.status !== '未支付') refuse('订单已支付或已取消')
  order.to = findRow(addressesOf(me), address)
  return 1
}

/** Whoever leads when an auction ends has bought it. */
function win(auction: Auction) {
  const { product, bids } = auction
  const [last] = bids
  const winner = memberById(last?.uid)
  if (!last || !winner || auction.order) return
  const { id: pid, types, title, piclink, sid } = product
  auction.order = place({
    uid: winner.id,
    kind: KIND.auction,
    sid,
    money: fen(last.rear_price),
    lines: [{ pid, types, title, piclink, price: fen(last.rear_price), number: 1 }],
    to: addressesOf(winner).find(({ is_show }) => is_show),
  })
}

const leads = (me: Member, { bids }: Auction) => bids[0]?.uid === me.id
type Fate = Pick<typeof auctionOrder, 'id' | 'oid' | 'rear_price' | 'status'>
function fateOf({ id: pid, title, piclink, sid, starting_price }: Product, fate: Fate): typeof auctionOrder {
  const sid_cn = shopOf(sid)?.shop_title ?? '平台自营'
  return { pid, title, piclink, sid_cn, starting_price: yuan(fen(starting_price)), ...fate }
}
/** What has become of somebody's bids, the best of each auction; what was won is an order, unless nobody has paid it. */
export function bidsBy(me: Member) {
  const bids = [...goods.map(auctionOf), ...over].flatMap((auction) => {
    const best = auction.bids.find(({ uid }) => uid === me.id)
    if (!best || (auction.order && leads(me, auction))) return []
    const { id, rear_price } = best
    return fateOf(auction.product, { id, oid: `P${auction.opens}${id}`, rear_price, status: left(auction) ? 0 : 2 })
  })
  const unpaid = allOrders()
    .filter(({ uid, kind, status, times }) => {
      return uid === me.id && kind === KIND.auction && status === '已取消' && !times.pay_time
    })
    .map(({ id, oid, lines, money }) =>
      fateOf(findRow(goods, lines[0]!.pid), { id, oid, rear_price: yuan(money), status: 1 }),
    )
  return [...bids, ...unpaid]
}

/** A deposit is for one auction at a time, until somebody else leads or the winner has paid. */
function deposits(me: Member, but: Auction) {
  const open = goods.map(auctionOf).filter((auction) => auction !== but && leads(me, auction) && left(auction))
  const won = allOrders().filter(
    ({ uid, kind, status }) => uid === me.id && kind === KIND.auction && status === '未支付',
  )
  const pids = [...open.map(({ product }) => product.id), ...won.map(({ lines }) => lines[0]!.pid)]
  return pids.reduce((sum, id) => sum + fen(findRow(goods, id).auction_margin), 0)
}

/** Answers how a bid went. */
export function bid(me: Member, { id, ...form }: { id: string; auction_price: string; rear_price: string }) {
  const auction = byId(id)
  const current = terms(auction)
  const { auction_price, auction_margin } = current
  const stage = auctionStage(current)
  if (stage !== 'open') return stage === 'coming' ? '拍卖还没有开始' : '本场拍卖已结束'
  if (fen(me.margin) - deposits(me, auction) < fen(auction_margin)) return '请先缴纳保证金'
  if (fen(form.auction_price) !== fen(auction_price)) return '当前价格已更新，请重新出价'
  const price = fen(form.rear_price)
  if (price !== allowedBid(current, price)) return '出价不在允许的幅度内'
  offer(auction, me, price)
  if (!auction.product.auction_types) {
    // then it is still this auction that is on
    const isOn = () => auctionOf(auction.product) === auction && leads(me, auction)
    at(auction.opens + OPEN - 1, auction.product.id, () => isOn() && win(auction))
    return '出价成功，目前由您领先'
  }
  win(auction)
  return '竞拍成功'
}
