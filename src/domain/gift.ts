import { type Id, same } from './record'

const BACK = '友情提示：48小时内未领取将被退回哦~'

/** How a gift stands, for whoever looks at it. */
export interface Told {
  text?: string
  tip: string
  /** They can take it. */
  open?: boolean
}

interface Gift {
  uid: number
  /** 0 not sent, 1 on its way until `gift_time`, 2 taken. */
  status: number
  gift_time: number
  /** The user has taken one before. */
  is_lq: boolean
}

/** What is said of a coupon that somebody gives away; nothing to visitors. `now` in Unix seconds. */
export function toldOf({ uid, status, gift_time, is_lq }: Gift, viewer: Id, now: number): Told | undefined {
  if (!Number(viewer) || !uid) return undefined
  const own = same(viewer, uid)
  if (!own && is_lq) return { text: '您已领取过优惠券了哦', tip: '友情提示：每个用户仅限领取一张' }
  if (status === 1 && gift_time < now) return { text: '赠送时效已过期', tip: BACK }
  if (status === 1 && !own) return { tip: BACK, open: true }
  const texts = own ? ['未发起赠送', '等待好友领取', '已被好友领取'] : ['', '', '已被领取']
  return texts[status] ? { text: texts[status], tip: BACK } : undefined
}
