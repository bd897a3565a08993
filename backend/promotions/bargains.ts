import { fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import type { bargainInfo } from '@/domain/promotion'
import { type Member, memberById, members, profileOf } from '~/accounts/members'
import { type Product, products } from '~/catalogue/products'
import { DAY, HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { findRow, perMember } from '~/rows'

type Cut = (typeof bargainInfo)['bargain_ar'][number]

/** How much a cut takes off: about its share of what is left, and the last one all of it. */
function share({ bargain_price, bargain_number }: Product, cuts: Cut[]) {
  const left = fen(bargain_price) - cuts.reduce((sum, { money }) => sum + fen(money), 0)
  const more = bargain_number - cuts.length
  return more === 1 ? left : Math.round((left / more) * (0.7 + Math.random() * 0.5))
}
function cut(product: Product, cuts: Cut[], helper: Member, created_time = now()) {
  const money = yuan(share(product, cuts))
  cuts.push({ bid: helper.id, ...profileOf(helper), money, created_time })
  return money
}

/** Each member's bargains, by product. Neighbours have begun some, and the first demo member has got help with one. */
const bargainsOf = perMember((starter) => {
  const [first] = products.filter(({ types }) => types === KIND.bargain) as [Product]
  const cuts: Cut[] = []
  if (starter.id % 5 === 1)
    for (const [i, helper] of [starter, members[21]!, members[32]!].entries())
      cut(first, cuts, helper, now() - (3 - i) * HOUR)
  return new Map([[first.id, cuts]])
})
/** A bargain runs for a day, and some hours later it must be paid; then it is forgotten. */
const TO_PAY = DAY + 6 * HOUR
function cutsOf(starter: Member, { id }: Product): Cut[] {
  const cuts = bargainsOf(starter).get(id) ?? []
  if (cuts[0] && cuts[0].created_time + TO_PAY <= now()) cuts.length = 0
  bargainsOf(starter).set(id, cuts)
  return cuts
}

/** Who has bought it starts again from the full price. */
export const endBargain = (starter: Member, pid: number) => bargainsOf(starter).delete(pid)

function stateOf(product: Product, cuts: Cut[]) {
  const complete = cuts.length === product.bargain_number
  const [first] = cuts
  const my_time = first && !complete ? Math.max(first.created_time + DAY - now(), 0) : 0
  const my_time2 = first ? first.created_time + TO_PAY - now() : 0
  const off = cuts.reduce((sum, { money }) => sum + fen(money), 0)
  return { flag: !first ? 0 : my_time ? 1 : 2, my_time, my_time2, bargain_price1: yuan(fen(product.price) - off) }
}

/** For the product's own page: the user's bargain decides the price. */
export function bargainTerms(product: Product, user?: Member) {
  if (!user) return {}
  const { my_time2, bargain_price1 } = stateOf(product, cutsOf(user, product))
  return { bargain_username: user.username, my_time2, bargain_price1 }
}

const starterBy = (id: string) => memberById(id) ?? refuse('用户不存在')
const bargainable = (pid: string) =>
  findRow(
    products.filter(({ types }) => types === KIND.bargain),
    pid,
  )

export function bargain(uid: string, pid: string) {
  const starter = starterBy(uid)
  const product = bargainable(pid)
  const cuts = cutsOf(starter, product)
  return {
    product,
    bargain_price: product.bargain_price,
    bargain_number: product.bargain_number,
    num: cuts.length,
    bargain_ar: cuts,
    bargain_limit: { money: cuts[0]?.money ?? yuan(0) },
    bargain_uid: starter.id,
    bargain_username: starter.username,
    bargain_nickname: starter.nickname,
    bargain_avatar: starter.avatar,
    ...stateOf(product, cuts),
  }
}

/** Everybody cuts a bargain once; its starter comes first. */
export function helpCut(me: Member, uid: string, pid: string) {
  const starter = starterBy(uid)
  const product = bargainable(pid)
  const cuts = cutsOf(starter, product)
  if (!cuts.length && starter !== me) refuse('好友还没有发起砍价')
  if (cuts.some(({ bid }) => bid === me.id)) refuse('您已经砍过这件商品了')
  if (stateOf(product, cuts).flag === 2) refuse('砍价已结束')
  return { bargain_price: cut(product, cuts, me), url: '' }
}
