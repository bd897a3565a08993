import type { reviewInfo } from '@/api/order'
import { isVisit } from '@/domain/order'
import { isReviewed } from '@/domain/order-progress'
import { type Id, same } from '@/domain/record'
import { type Member, memberById } from '~/accounts/members'
import { products } from '~/catalogue/products'
import { publish, reviewById } from '~/catalogue/reviews'
import { refuse } from '~/core'
import { heldCoupon, offered, receive } from '~/promotions/coupons'
import { findRow } from '~/rows'
import { orderWithRow } from './moves'
import type { Line, Order } from './order'
import { recordOf } from './record'

/** Pictures help other buyers most, so they earn these coupons; some words earn a turn of the lucky wheel. */
const COUPONS = [2, 19]
const WORDS = 10

/** Puts what a buyer says about a product among its reviews. */
export function say({ uid, kind, helper }: Order, row: Line, star: number, content: string, pic = '') {
  const { cate_id, pid } = products.find(({ id }) => id === row.pid) ?? { cate_id: 0, pid: 0 }
  const about = { cate_id, pid, star, helper: isVisit(kind) ? helper : 0 }
  row.review = publish(memberById(uid)!, content, pic, about)
}

function bought(me: Member, id: Id) {
  const order = orderWithRow(me, id) ?? refuse('订单不存在')
  return { order, row: findRow(order.lines, id) }
}

/** What a buyer can say, or has said, about something bought. */
export function reviewOf(me: Member, id: string): typeof reviewInfo {
  const { order, row } = bought(me, id)
  const { title, piclink, review } = row
  return {
    oid: order.oid,
    title,
    piclink,
    created_time: order.times.created_time,
    is_review: review ? 1 : 0,
    review: review ? reviewById(review) : null,
  }
}

/** Answers what that has earned: coupons, or a turn of the lucky wheel. */
export function review(me: Member, id: string, { star, content, pic }: Record<'star' | 'content' | 'pic', string>) {
  const { order, row } = bought(me, id)
  const record = recordOf(order, me)
  if (row.review) refuse('该商品已评价')
  if (!isReviewed(record, findRow(record.product, row.id))) refuse('订单尚未完成，暂不能评价')
  if (!(Number(star) >= 1 && Number(star) <= 5)) refuse('请选择评分')
  say(order, row, Number(star), content, pic)
  if (pic) {
    const earned = COUPONS.map((coupon) => receive(me, findRow(offered(me), coupon)))
    order.gifts.push(...earned)
    return earned.map((coupon) => heldCoupon(me, coupon))
  }
  row.turn = content.trim().length >= WORDS
  return { is_turn: row.turn ? 1 : 0 }
}

/** The order in which a row stands whose review has earned a turn of the wheel. */
export const orderWithTurn = (me: Member, row: Id) => {
  const order = orderWithRow(me, row)
  return order?.lines.some(({ id, turn }) => turn && same(id, row)) ? order : undefined
}
