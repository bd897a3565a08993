import { same } from '@/domain/record'
import { soonest, visitDays } from '@/domain/worker'
import type { Member } from '~/accounts/members'
import { now } from '~/clock'
import { refuse, type Sent } from '~/core'
import { workersAt } from '~/merchant/shops'
import type { Order } from '~/orders/order'
import { bookable } from './visits'

/**
 * Who comes to a buyer, and when: at the time that was asked for, if whoever was chosen is free then, and nobody else in
 * their place. Without a time as soon as possible.
 */
export function bookVisit(
  me: Member,
  sid: number,
  form: Sent<{ receiving_uid: 0; receiving_time: 0 }>,
): Partial<Order> {
  const worker = workersAt(sid).find(({ id, uid }) => same(id, form.receiving_uid) && uid !== me.id)
  if (Number(form.receiving_uid) && !worker) refuse('所选医师暂时无法预约，请重新选择')
  const days = visitDays(now(), worker && bookable(worker))
  const wanted = Number(form.receiving_time)
  const chosen = wanted ? days.flatMap(({ hours }) => hours).find(({ time }) => time === wanted) : soonest(days, now())
  if (!chosen) refuse(worker ? '该时间师傅已被预约，请重新选择' : '该时间已过，请重新选择')
  return { helper: worker?.uid ?? 0, more: { receiving_time: chosen.time, is_sale_service: 1 } }
}
