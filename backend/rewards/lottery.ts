/** Draws for points. Whoever can draw must be able to get any of the prizes. */
import { drawRecord, type lotteryInfo, type lotteryRow } from '@/api/lottery'
import { fen, yuan } from '@/domain/money'
import { empty } from '@/domain/record'
import { SAID } from '@/domain/said'
import { says } from '@/domain/search'
import { addressesOf } from '~/accounts/addresses'
import { isDemo, type Member } from '~/accounts/members'
import { piecesIn } from '~/catalogue/pieces'
import { isOnSale } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import data from '~/data/lotteries.json'
import { book, type Fund, fundOf } from '~/money/ledger'
import { place } from '~/orders/placing'
import { offered, receive } from '~/promotions/coupons'
import { findRow, newId, perMember } from '~/rows'

interface Prize {
  id: number
  title: string
  piclink: string
  /** How often it is drawn, beside the others and nothing at all. */
  chance: number
  /** It is a product, a coupon, or so much for a fund. */
  goods?: string
  coupon?: number
  account?: Fund
  win_money?: number
}
interface Lottery extends Omit<(typeof data)[number], 'prizes'> {
  prizes: Prize[]
}
const lotteries = data as Lottery[]

/** In front of a picture's path, which this page shows as it comes. */
const PICTURES = '/api/'
const about = ({ id, title, title_sub, piclink, money }: Lottery) => ({
  ...{ id, title, title_sub, piclink },
  money: String(money),
})
export function lotteryFor(id: string): typeof lotteryInfo {
  const found = findRow(lotteries, id)
  const pro = found.prizes.map(({ id, title, piclink }) => ({ id, title, piclink: PICTURES + piclink }))
  return { ...about(found), content: found.content, pro }
}
export const lotteriesNamed = (title: string): (typeof lotteryRow)[] =>
  lotteries.filter((one) => says(title, one.title)).map((one) => ({ ...about(one), number: one.drawn }))

/** What somebody has drawn; the demo members have tried it once. */
const draws = perMember(({ id }) => {
  const past = { fid_cn: '秋日九宫格', money: '30', created_time: now() - 96 * HOUR }
  const won = { status: 1, types: 1, title: '5元生鲜券', piclink: 'lottery/ticket.webp' }
  return isDemo({ id }) ? [{ ...empty(drawRecord), ...past, ...(id === 2 && won) }] : []
})
export const drawsOf = (me: Member, status: string) => draws(me).filter((draw) => String(draw.status) === status)

/** What somebody draws next is settled; only tests do that. */
const settled = new Map<Member, string>()
export const settleDraw = (who: Member, prize: string) => void settled.set(who, prize)

/** Goods that have run out are no longer drawn. */
function isThere({ goods }: Prize) {
  const [piece] = goods ? piecesIn(goods) : []
  const left = piece?.product.combinations.find(({ iden }) => iden === piece.iden)?.stock ?? 0
  return !piece || (isOnSale(piece.product) && left > 0)
}
function drawn(me: Member, { prizes, blank }: Lottery): Prize | undefined {
  const left = prizes.filter(isThere)
  const wanted = settled.get(me)
  settled.delete(me)
  if (wanted !== undefined) return left.find(({ id }) => String(id) === wanted)
  let at = Math.random() * left.reduce((sum, { chance }) => sum + chance, blank)
  return left.find(({ chance }) => {
    at -= chance
    return at < 0
  })
}

/** Gives somebody what they have won; answers what the record says about it. */
function give(me: Member, { title: won, goods, coupon, account = 'integral', win_money = 0 }: Prize, title: string) {
  if (coupon) {
    receive(me, findRow(offered(me), coupon))
    return { types: 1 }
  }
  if (!goods) {
    const from = account === 'integral' ? 'points' : 'income'
    const prize = { from, to: fundOf(me, account), amount: fen(win_money) } as const
    book(`prize ${newId()}`, [prize], { title, cause: '奖励', remark: won })
    return { types: 0, account, win_money: yuan(fen(win_money)) }
  }
  const [{ product, iden }] = piecesIn(goods) as [ReturnType<typeof piecesIn>[number]]
  const { id: pid, types, title: name, piclink, sid } = product
  const lines = [{ pid, types, iden, title: name, piclink, price: fen(0), number: 1 }]
  const to = addressesOf(me).find(({ is_show }) => is_show)
  place({ uid: me.id, kind: types, sid, money: fen(0), lines, to, remark: title })
  return { types: 2, pid }
}

/** Takes the points and draws; answers the prize, or nothing. */
export function draw(me: Member, id: string) {
  const lottery = findRow(lotteries, id)
  const { title, money, prizes } = lottery
  const isSent = prizes.some(({ goods }) => goods)
  if (isSent && !addressesOf(me).some(({ is_show }) => is_show)) refuse(SAID.needsAddress)
  const price = { from: fundOf(me, 'integral'), to: 'points', amount: fen(money) } as const
  book(`draw ${newId()}`, [price], { title: '积分抽奖', cause: '其他', remark: title })
  lottery.drawn++
  const prize = drawn(me, lottery)
  const won = prize && give(me, prize, title)
  draws(me).unshift({
    ...empty(drawRecord),
    fid_cn: title,
    status: Number(!!won),
    money: String(money),
    ...(prize && { title: prize.title, piclink: prize.piclink }),
    ...won,
    created_time: now(),
  })
  return prize && won ? { id: prize.id, title: prize.title, types: won.types } : null
}
