import { KIND } from '@/domain/product'
import { type Member, memberById } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { refuse } from '~/core'
import { orderOf } from '~/orders/moves'
import { orderPage } from '~/orders/order'

/** The buyer of an errand says, once, how its rider has done. */
export function rateRider(me: Member, id: string, star: number, content: string) {
  const { kind, status, more, helper } = orderOf(me, id, 'buyer')
  if (kind !== KIND.errand || status !== '已完成') refuse('订单尚未完成，暂不能评价')
  if (more.is_review) refuse('该订单已评价')
  if (!(star >= 1 && star <= 5)) refuse('请选择评分')
  more.is_review = 1
  tell(memberById(helper)!, '订单消息', `收到${star}星评价`, content.trim(), orderPage(id, 'rider'))
}
