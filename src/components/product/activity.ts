import { fen, type Yuan, yuan } from '@/domain/money'
import { KIND, sales } from '@/domain/product'
import { type activityItem, atTenths, floorPrice } from '@/domain/promotion'
import { timeText } from '@/domain/time'

type Row = typeof activityItem

/** What the card of a promotion says. */
export interface Pitch {
  /** Below the title. */
  facts: string[]
  /** Before the price, and after it. */
  lead?: string
  price?: Yuan
  /** In place of a price. */
  points?: string
  tip?: string
  /** What it costs without the promotion, and what that is called. */
  former?: Yuan
  formerly?: string
  action: string
  /** Below the action. */
  note?: string
  /** A state that ends in some seconds. */
  state?: string
  left?: number
}

/** Places that are open; a group that is complete starts anew. */
const places = ({ group_buy_number: all, group_buy_join: taken }: Row) => (taken < all ? all - taken : all)
const about = ({ sub_title }: Row) => [sub_title].filter(Boolean)

const PITCHES: Record<number, (row: Row, pointsName: string) => Pitch> = {
  [KIND.points]: (row, lead) => ({ facts: about(row), lead, points: yuan(fen(row.score_rob)), action: '立即下单' }),
  [KIND.bargain]: (row) => ({
    facts: [],
    lead: '最低砍至',
    price: yuan(floorPrice(row)),
    former: row.price,
    action: '速抢',
  }),
  [KIND.group]: (row) => ({
    facts: [`已拼${row.real_sale}件`, `${row.group_people}人成团`, ...(row.group_face === 1 ? ['团长免单'] : [])],
    price: yuan(atTenths(fen(row.price), row.group_discount)),
    former: row.price,
    formerly: '单买价',
    action: '去拼团',
  }),
  [KIND.presale]: (row) => ({
    facts: [`发货时间：${timeText(row.delivery_date, 'mm月dd日')}`],
    price: row.down_pay,
    tip: '定金',
    action: '去抢购',
    note: `销售价￥${yuan(fen(row.price))}`,
  }),
  [KIND.flashSale]: (row) => ({
    facts: [],
    price: row.limit_price,
    tip: '预估到手价',
    action: row.limit_types === '已开始' ? '抢购' : row.limit_is_notice ? '已预约' : '预约',
    state: '距离开抢',
    left: row.limit_time,
  }),
  [KIND.service]: (row) => ({ facts: about(row), price: row.price, tip: '服务价', action: '立即下单' }),
  [KIND.storeBooking]: (row) => ({ facts: about(row), price: row.price, tip: '服务价', action: '立即预约' }),
  [KIND.free]: (row) => ({ facts: about(row), price: '0' as Yuan, former: row.price, action: '零元购' }),
  [KIND.groupPurchase]: (row) => ({
    facts: [`差 ${places(row)} 个名额开团`, `已售${sales(row)}${row.unit || '件'}`],
    former: row.market_price || row.price,
    formerly: '原价',
    action: `拼团价${yuan(fen(row.group_buy_price))}元`,
  }),
  [KIND.auction]: (row) => ({
    facts: [...about(row), `${row.auction_number}次出价`, `起拍价: ${Math.round(Number(row.starting_price))}`],
    lead: '当前价：',
    price: row.auction_price,
    action: '去竞拍',
    state: row.auction_title,
    left: row.auction_countdown,
  }),
}
const plain = (row: Row): Pitch => ({ facts: about(row), price: row.price, former: row.market_price, action: '立即购买' })

/** Only the page that lists the sales knows how a flash sale stands; elsewhere its product is one like others. */
export const pitchOf = (row: Row, pointsName: string) =>
  (row.types === KIND.flashSale && !row.limit_types ? plain : (PITCHES[row.types] ?? plain))(row, pointsName)
