/** Who is at work at an hour: nobody can be at two places. */
import { isService } from '@/domain/checkout'
import { isVisit, movedTo, type Status } from '@/domain/order'
import { dayOf, HOUR } from '~/clock'
import { refuse } from '~/core'
import type { Worker } from '~/merchant/shops'
import { allOrders, type Order } from '~/orders/order'

/** What somebody has agreed to, at home or at the institution, and what is booked but not paid yet. */
const takenBy = (uid: number) =>
  allOrders().filter(
    ({ helper, kind, status }) => helper === uid && (isService(kind) || isVisit(kind)) && status !== '已取消',
  )

/** Whoever is done is free, also when it took less than an hour. */
const DONE: Status[] = ['待确认', '已完成']
/** When somebody is there. */
const timeOf = ({ status, more }: Order) =>
  movedTo({ ...more, status }) || more.receiving_open_time || more.receiving_time || 0

/** Whether somebody is elsewhere between two moments. A visit takes an hour, extra time as long as was paid for. */
export const isElsewhere = (uid: number, [from, until]: [number, number], isOther = (_: Order) => true) =>
  takenBy(uid).some((order) => {
    const begins = timeOf(order)
    const ends = begins + (order.more.door_time ? order.more.door_time * 60 : HOUR)
    return !DONE.includes(order.status) && begins < until && from < ends && isOther(order)
  })

/** Whether somebody has as many orders on a day as they may take. */
function isFull({ uid, quota }: Worker, time: number, but?: Order) {
  const visits = takenBy(uid).filter((order) => order !== but && isService(order.kind))
  return quota > 0 && visits.filter(({ more }) => dayOf(more.receiving_time ?? 0) === dayOf(time)).length >= quota
}

/** Why somebody can't come at a time; nothing when they can. `but`: the order that is about them. */
export const conflict = (worker: Worker, time: number, but?: Order) =>
  isFull(worker, time, but)
    ? '当日接单量已达上限'
    : isElsewhere(worker.uid, [time, time + HOUR], (order) => order !== but) && '该时间已有其他服务'
export function checkFree(worker: Worker, order: Order) {
  const why = conflict(worker, order.more.receiving_time ?? 0, order)
  if (why) refuse(why)
}
