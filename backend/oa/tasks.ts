/** What earns work points, counted from what was really done today. */
import type { workTask } from '@/api/oa'
import type { Member } from '~/accounts/members'
import { DAY, dayOf, now } from '~/clock'
import office from '~/data/office.json'
import { perMember } from '~/rows'
import { clients, dealWith } from '~/staff/customers'
import { postsOf } from './materials'

const isToday = (time: number) => time >= dayOf(now())

const forwarded = perMember((): number[] => [])
/** Somebody has passed on what promotes a product. */
export const forward = (me: Member) => void forwarded(me).push(now())

const own = (me: Member) => clients.filter(({ operator }) => operator === me.id)
/** Customers whose first order by somebody was paid today; they are new for a month. */
const deals = (me: Member, isNew: boolean) =>
  own(me).filter((client) => {
    const paid = dealWith(client)?.times.pay_time ?? 0
    return isToday(paid) && client.since > paid - 30 * DAY === isNew
  })

const DONE: Record<string, (me: Member) => unknown[]> = {
  task_xzkhs: (me) => own(me).filter(({ since }) => isToday(since)),
  task_lkhhfgjs: (me) => own(me).filter(({ log }) => log.some(({ by, time }) => by === me.id && isToday(time))),
  task_zfscdwx: (me) => forwarded(me).filter(isToday),
  task_fnxdth: (me) => postsOf(me).filter(({ created_time }) => isToday(created_time)),
  task_cjxkdd: (me) => deals(me, true),
  task_whlkhhgdd: (me) => deals(me, false),
}
export const tasksOf = (me: Member): (typeof workTask)[] =>
  office.tasks.map((task) => ({ ...task, ywc: DONE[task.iden]!(me).length }))
/** What is done beyond a goal earns nothing more. */
export const pointsOf = (tasks: (typeof workTask)[]) =>
  tasks.reduce((sum, { ywc, today_goal, reward }) => sum + Math.min(ywc, today_goal) * reward, 0)
