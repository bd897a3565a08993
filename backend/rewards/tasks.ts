/** What brings points, once. */
import { broughtBy, type Member, members } from '~/accounts/members'
import { book, fundOf, isBooked } from '~/money/ledger'
import { allOrders, type Order } from '~/orders/order'
import '~/orders/past' // what was done there has long been paid
import { isShared } from '~/sharing/views'

const bought = (me: Member, holds: (order: Order) => boolean) =>
  allOrders().some((order) => order.uid === me.id && order.status === '已完成' && holds(order))

interface Task {
  iden: string
  title: string
  points: number
  isDone: (me: Member) => unknown
}
const TASKS: Task[] = [
  { iden: 'wcgrzl', title: '完善个人资料', points: 20, isDone: ({ signature, avatar }) => signature && avatar },
  { iden: 'wcsmrz', title: '完成实名认证', points: 50, isDone: ({ card }) => card },
  { iden: 'fxyghy', title: '邀请一位好友', points: 100, isDone: (me) => broughtBy(me).length },
  { iden: 'fxypwz', title: '分享一篇文章', points: 10, isDone: (me) => isShared(me, 'news') },
  {
    iden: 'pjycsp',
    title: '评价一次商品',
    points: 15,
    isDone: (me) => bought(me, ({ lines }) => lines.some(({ review }) => review)),
  },
  { iden: 'wcycgwty', title: '完成一次购物', points: 30, isDone: (me) => bought(me, ({ lines }) => lines.length > 0) },
]

const keyOf = (me: Member, { iden }: Task) => `task ${iden} ${me.id}`
const pay = (me: Member, task: Task, points = task.points) =>
  task.isDone(me) &&
  book(keyOf(me, task), [{ from: 'points', to: fundOf(me, 'integral'), amount: points * 100 }], {
    title: task.title,
    cause: '奖励',
  })
for (const me of members) for (const task of TASKS) pay(me, task, 0)

/** Whoever looks at what there is to do, or at what it has brought, gets what is due by then. */
export function tasksOf(me: Member) {
  return TASKS.map((task) => {
    pay(me, task)
    const { iden, title, points } = task
    return { iden, title, value: String(points), help_cn: '积分', is_done: isBooked(keyOf(me, task)) }
  })
}
