import { atTenths, type Fen, fen, type Yuan, yuan } from './money'
import { profile } from './person'
import { productListItem, shopInfo } from './product'
import type { Id } from './record'

/** How much of a stock is sold, in percent; never above 100. */
export const soldShare = (sold: number, all: number) => (all ? Math.min((sold / all) * 100, 100) : sold ? 100 : 0)

/** A product of a promotion in a list; each kind sets its own fields. Durations are seconds from the reply. */
export const activityItem = {
  ...productListItem,
  /** Bargain: the most that can be taken off. */
  bargain_price: '' as Yuan,
  /** Group buy: who has joined, how many it takes, whether the leader pays nothing (1), tenths of the price. */
  avatar_ar: [''],
  group_people: 0,
  group_face: 0,
  group_discount: 0,
  /** Presale: when it is sent, and the deposit. */
  delivery_date: 0,
  down_pay: '' as Yuan,
  /** Flash sale; the page that lists the sales fills in the first four. */
  limit_time: 0,
  limit_price: '' as Yuan,
  limit_types: '',
  limit_is_notice: 0,
  time_id: 0,
  /** Group purchase: places, places taken, price. */
  group_buy_number: 0,
  group_buy_join: 0,
  group_buy_price: '' as Yuan,
  unit: '',
  /** Auction. */
  auction_number: 0,
  starting_price: '' as Yuan,
  auction_price: '' as Yuan,
  auction_title: '',
  auction_countdown: 0,
  /** Team purchase: what it costs there, and what one gets. */
  solitaire_price: '' as Yuan,
  product: [{ piclink: '', title: '', price: '' as Yuan }],
}

/** What such a row knows of its product, where the product's own record has it. */
export const asProduct = (row: typeof activityItem) => ({
  ...row,
  activity: { limited_price: row.limit_price },
  group_buy: { price: row.group_buy_price },
})

/** A flash sale. `types`: "已开始", "未开始" or another text once it is over. */
export const limitActivity = {
  id: 0,
  types: '',
  begin_time: 0,
  distance_begin_time: 0,
  distance_end_time: 0,
  /** 1: the user wants to be reminded. */
  is_notice: 0,
  notice_data: [{ avatar: '' }],
  product: { ...productListItem, discount_rob: 0, discount_limit: 0, time_id: 0 },
}
/** What a sale makes of its product: the price, how much is sold and left, and the seconds until it begins or ends. */
export function flashOffer({ types, product, ...sale }: typeof limitActivity) {
  const { price, discount_rob, real_sale, discount_limit } = product
  const runs = types === '已开始'
  return {
    runs,
    price: yuan(atTenths(fen(price), discount_rob)),
    sold: soldShare(real_sale, discount_limit),
    left: Math.max(discount_limit - real_sale, 0),
    seconds: Math.max(runs ? sale.distance_end_time : sale.distance_begin_time, 0),
  }
}
/** One of its products; `sold` in percent. */
export const limitProduct = { ...productListItem, limited_price: '' as Yuan, sold: 0 }

/** A group that others can join; `oid` opens its page. */
export const openGroup = {
  id: 0,
  oid: 0,
  uid: 0,
  nickname: '',
  username: '',
  avatar: '',
  /** How many are missing, and how long it waits for them. */
  difference: 0,
  end_time_second: 0,
}
/** The open groups of a product; `is_joined` 1: the user is in it. */
export const groupingInfo = { group_price: '' as Yuan, number: 0, data: [{ ...openGroup, is_joined: 0 }] }
/** A group with its members, the leader first. `status`: 0 in progress, 1 complete, else over. */
export const groupingGroup = { id: 0, status: 0, lists: [openGroup] }
/** Whether somebody can still join a group: a full one is complete, however late it is. */
export const groupStage = (missing: number, isOver: boolean) => (missing <= 0 ? 'complete' : isOver ? 'over' : 'open')

/** A bargain: a product whose price friends cut down, one after the other. */
export const bargainInfo = {
  ...shopInfo,
  bargain_price: '' as Yuan,
  /** Cuts that it takes to reach the lowest price, and those made so far. */
  bargain_number: 0,
  num: 0,
  /** The first is the starter's own. */
  bargain_ar: [{ bid: 0, ...profile, money: '' as Yuan, created_time: 0 }],
  bargain_limit: { money: '' as Yuan },
  bargain_uid: 0,
  bargain_nickname: '',
  bargain_avatar: '',
  /** 0 not started, 1 running, 2 finished. */
  flag: 0,
  /** Seconds left to bargain. */
  my_time: 0,
}
/**
 * How a bargain stands. `ready`: the price has reached its floor; `unpaid`: the time to bargain is over, the one to pay
 * is not; `over`: both are, and it costs what it costs everybody.
 */
export function bargainStage(
  info: Pick<typeof bargainInfo, 'flag' | 'my_time' | 'my_time2' | 'bargain_ar' | 'bargain_number'>,
): 'new' | 'running' | 'ready' | 'unpaid' | 'over' {
  const { flag, my_time, my_time2, bargain_ar: cuts, bargain_number } = info
  if (!flag) return 'new'
  const complete = cuts.length > 0 && cuts.length === bargain_number
  if (!my_time2 && (flag === 2 || complete)) return 'over'
  if (complete) return 'ready'
  return my_time || flag === 1 ? 'running' : 'unpaid'
}
/**
 * What a cut takes off, where so much is left to take off in so many cuts: about its share, and the last one all of it.
 * `luck`: between 0 and 1.
 */
export const nextCut = (left: Fen, cuts: number, luck: number) =>
  (cuts <= 1 ? left : Math.round((left / cuts) * (0.7 + luck / 2))) as Fen
/** The lowest price that bargaining can reach. */
export const floorPrice = (product: { price: Yuan; bargain_price: Yuan }) =>
  (fen(product.price) - fen(product.bargain_price)) as Fen

export const auctionBid = {
  id: 0,
  ...profile,
  rear_price: '' as Yuan,
  created_time: 0,
}
export const auctionInfo = {
  id: 0,
  /** "未开始", "拍卖中" or another text. */
  auction_title: '',
  auction_countdown: 0,
  /** 0: bids raise the price, 1: they lower it. */
  auction_types: 0,
  auction_price: '' as Yuan,
  /** The least and the most that one bid may change it by; 0: there is no most. */
  auction_amplitude: '' as Yuan,
  auction_amplitude_max: '' as Yuan,
  /** The starting price. */
  all_limit_buy: '' as Yuan,
  /** The deposit that it takes, and the user's. */
  auction_margin: '' as Yuan,
  margin: '' as Yuan,
  auction_yj: '' as Yuan,
  auction_open_time: 0,
  /** Minutes after the opening. */
  auction_end_time: 0,
  auction_number: 0,
  /** How many auctions the user takes part in. */
  cy_number: 0,
  auction: [auctionBid],
}

/** Whether somebody can bid. `over` also while the server still calls it open. */
export const auctionStage = ({ auction_title, auction_countdown }: typeof auctionInfo) =>
  auction_title === '未开始' ? 'coming' : auction_countdown > 0 ? 'open' : 'over'

/** The lowest and the highest bid that an auction takes now; nothing falls to nothing. */
export function bidRange(auction: typeof auctionInfo): [lowest: Fen, highest: Fen] {
  const price = fen(auction.auction_price)
  const least = fen(auction.auction_amplitude)
  const most = fen(auction.auction_amplitude_max) || Number.POSITIVE_INFINITY
  const range = auction.auction_types ? [price - most, price - least] : [price + least, price + most]
  return range.map((bid) => Math.max(bid, 1)) as [Fen, Fen]
}
/** The allowed bid that is nearest to an amount. */
export function allowedBid(auction: typeof auctionInfo, amount: Fen) {
  const [lowest, highest] = bidRange(auction)
  return Math.min(Math.max(amount, lowest), highest) as Fen
}

/** An order of a group purchase, as far as its list shows it. `status` 2: cancelled; `user_status`: how it went. */
export const groupBuyRecord = {
  id: 0 as Id,
  oid: '',
  sid_cn: '',
  types: 0,
  status: '',
  money: '' as Yuan,
  product: [{ piclink: '', title: '', price: '' as Yuan, number: 0 }],
  group_buy: { status: 0, user_status: undefined as Id | undefined },
}
/** What became of it; nothing where the server doesn't say. */
export const purchaseState = ({ status, user_status }: (typeof groupBuyRecord)['group_buy']) =>
  status === 2 ? '活动取消' : ['拼购中', '已拼中', '未拼中'][Number(user_status)]
