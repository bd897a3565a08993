/** Coupons that travel by a link: a friend takes one within its time, or whoever sent it has it back. */
import { type Member, memberById } from '~/accounts/members'
import { at } from '~/alarms'
import { DAY, now } from '~/clock'
import { refuse } from '~/core'
import { findRow, secretId } from '~/rows'
import { passOn } from './coupons'

/** So long a friend can take it. */
const OPEN = 2 * DAY

export interface Gift {
  /** Whoever knows it may take the coupon. */
  id: number
  /** Who gives it, and which offer it is. */
  uid: number
  offer: number
  /** When its time ends; 0: it hasn't been sent. */
  until: number
  /** Staff give it in the platform's name, which has it back. */
  official: boolean
  /** The friend, and what became of it there. */
  taken?: { uid: number; time: number; coupon: number }
}
const gifts: Gift[] = []

export const giftOf = (id: string) => findRow(gifts, id)
/** A coupon that somebody may send. */
export function prepare({ id: uid }: { id: number }, offer: number, official = false, id = secretId()) {
  const gift: Gift = { id, uid, offer, until: 0, official }
  gifts.unshift(gift)
  return gift
}

/** 0 not sent yet, 1 on its way, 2 taken. */
export const statusOf = ({ until, taken }: Gift) => (taken ? 2 : until ? 1 : 0)
export const isOver = (gift: Gift) => statusOf(gift) === 1 && gift.until <= now()
/** What somebody has sent or may send. One whose time is over lives on in its link alone. */
export const giftsOf = (me: Member) => gifts.filter((gift) => gift.uid === me.id && !gift.official && !isOver(gift))

/** From now on whoever has the link can take it. Comes back under another id, so that the old link stays dead. */
export function send(gift: Gift) {
  if (gift.until) refuse('该优惠券已赠送')
  gift.until = now() + OPEN
  at(gift.until, gift.id, () => !gift.taken && !gift.official && prepare({ id: gift.uid }, gift.offer))
}

/** Of what owners give somebody takes one, of what staff give one of each. */
export const hasTaken = (me: Member, { official, offer }: Pick<Gift, 'official' | 'offer'>) =>
  gifts.some((one) => one.taken?.uid === me.id && one.official === official && (!official || one.offer === offer))
/** Answers why somebody can't have it; nothing once they do. */
export function takeGift(me: Member, gift: Gift) {
  if (gift.uid === me.id) return '不能领取自己赠送的优惠券'
  if (hasTaken(me, gift)) return '您已领取过优惠券了哦'
  if (gift.taken) return '该优惠券已被领取'
  if (!gift.until) return '该优惠券还没有赠送'
  if (isOver(gift)) return '赠送时效已过期'
  gift.taken = { uid: me.id, time: now(), coupon: passOn(memberById(gift.uid)!, me, gift.offer) }
  return ''
}
