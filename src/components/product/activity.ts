import { atTenths, fen, type Yuan, yuan } from '@/domain/money'
import { KIND, sales } from '@/domain/product'
import { type activityItem, floorPrice } from '@/domain/promotion'
import { timeText } from '@/domain/time'

type Row = typeof activityItem

/** What the card of a promotion says. */
export interface Pitch {
  about?: string
  /** How far the promotion has come. */
  facts?: string
  icon?: string
  tags?: string[]
  /** A state, the seconds that it lasts, and how they are told. */
  state?: string
  left?: number
  format?: string
  /** Stands before the price. */
  lead?: string
  price?: Yuan
  /** In place of a price. */
  points?: string
  /** Stands after the price. */
  tip?: string
  /** What it costs without the promotion, and what that is called. */
  former?: Yuan
  formerly?: string
  note?: string
  action: string
}

const DAY = 24 * 60 * 60
/** Places that are open; once all are taken, the next group has as many. */
const places = ({ group_buy_number: all, group_buy_join: taken }: Row) => (taken < all ? all - taken : all)

const PITCHES: Record<number, (row: Row) => Pitch> = {
  [KIND.bargain]: (row) => ({ lead: '最低砍至', price: yuan(floorPrice(row)), former: row.price, action: '速抢' }),
  [KIND.group]: (row) => ({
    facts: `已拼${row.real_sale}件`,
    tags: [`${row.group_people}人成团`, ...(row.group_face === 1 ? ['团长免单'] : [])],
    price: yuan(atTenths(fen(row.price), row.group_discount)),
    former: row.price,
    formerly: '单买价',
    action: '去拼团',
  }),
  [KIND.presale]: (row) => ({
    icon: 'icon-[mingcute--time-line]',
    facts: `发货时间：${timeText(row.delivery_date, 'mm月dd日')}`,
    price: row.down_pay,
    tip: '定金',
    note: `销售价￥${yuan(fen(row.price))}`,
    action: '去抢购',
  }),
  [KIND.flashSale]: (row) => ({
    state: row.limit_types === '已开始' ? '距活动结束' : '距离开抢',
    left: row.limit_time,
    format: row.limit_time > DAY ? 'DD天HH:mm:ss' : 'HH:mm:ss',
    price: row.limit_price,
    tip: '预估到手价',
    action: row.limit_types === '已开始' ? '抢购' : row.limit_is_notice ? '已预约' : '预约',
  }),
  [KIND.groupPurchase]: (row) => ({
    icon: 'icon-[mingcute--group-2-fill]',
    facts: `差 ${places(row)} 个名额开团`,
    note: `已售${sales(row)}${row.unit || '件'}`,
    former: row.market_price || row.price,
    formerly: '原价',
    action: `拼团价${yuan(fen(row.group_buy_price))}元`,
  }),
  [KIND.auction]: (row) => ({
    about: row.sub_title,
    facts: `${row.auction_number}次出价 | 起拍价: ${Math.round(Number(row.starting_price))}`,
    state: row.auction_title,
    left: row.auction_countdown,
    format: '剩DD天HH时mm分ss秒',
    lead: '当前价：',
    price: row.auction_price || ('0' as Yuan),
    action: '去竞拍',
  }),
  [KIND.service]: ({ price, sub_title }) => ({ about: sub_title, price, tip: '服务价', action: '立即下单' }),
  [KIND.storeBooking]: ({ price, sub_title }) => ({ about: sub_title, price, tip: '服务价', action: '立即预约' }),
  [KIND.free]: ({ price, sub_title }) => ({ about: sub_title, price: '0' as Yuan, former: price, action: '零元购' }),
}

/** `points`: what the platform calls them. */
export function pitchOf(row: Row, points: string): Pitch {
  const { types, sub_title: about, price, market_price: former, score_rob, limit_types } = row
  if (types === KIND.points) return { about, lead: points, points: yuan(fen(score_rob)), action: '立即下单' }
  // only the page that lists the sales knows how they stand; elsewhere their products are like others
  const known = types !== KIND.flashSale || limit_types
  return (known && PITCHES[types]?.(row)) || { about, price, former, action: '立即购买' }
}
