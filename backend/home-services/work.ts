import { parts } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { refuse } from '~/core'
import { move, orderOf } from '~/orders/orders'

/** What a home looked like before and afterwards is shown, should anybody ask later. */
function proven(pictures: string) {
  const { length } = parts(pictures)
  return length >= 1 && length <= 3 ? pictures : refuse('请上传1至3张照片')
}

/** Somebody who has taken an order has come and begins. */
export function begin(me: Member, id: string, pictures: string) {
  const order = orderOf(me, id, 'helper')
  const shown = proven(pictures)
  move(order, '服务中', me)
  order.more.receiving_open_piclink = shown
}

/** The work is done; the buyer has told the code. */
export function finish(me: Member, id: string, code: string, pictures: string) {
  const order = orderOf(me, id, 'helper')
  const shown = proven(pictures)
  move(order, '已完成', me, code)
  order.more.receiving_complete_piclink = shown
}
