import { fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { atTenths, type groupingGroup, type groupingInfo } from '@/domain/promotion'
import { memberById, members, publicProfileOf } from '~/accounts/members'
import { type Product, products } from '~/catalogue/products'
import { DAY, HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { newId } from '~/rows'

const goods = products.filter(({ types }) => types === KIND.group)

interface Group {
  id: number
  product: Product
  /** With the order by which each has joined, the leader first. */
  people: { uid: number; order: number }[]
  /** Until then it waits for others. */
  ends: number
}

/** Neighbours who wait for others to join. One group of each product is complete. */
const all: Group[] = goods.flatMap((product, i) =>
  [0, 1, 2].map((n) => {
    const id = 7000 + i * 10 + n
    const joined = n === 2 ? product.group_people : Math.min(n + 1, product.group_people - 1)
    const people = Array.from({ length: joined }, (_, place) => ({
      uid: members[3 + ((id * (place + 3)) % 55)]!.id,
      order: id * 10 + place,
    }))
    return { id, product, people, ends: now() + (3 + ((id * 5) % 17)) * HOUR }
  }),
)

/** Where only neighbours wait, they begin anew when their time is over. */
function groups() {
  for (const group of all)
    if (group.ends <= now() && group.people.every(({ order }) => order < 100_000)) group.ends = now() + DAY / 2
  return all
}
const missing = ({ product, people }: Group) => product.group_people - people.length
const isWaiting = (group: Group) => missing(group) > 0 && group.ends > now()

/** One with this id that can still be joined, else a new one. */
function groupFor(pid: number, wanted: number) {
  const product = goods.find(({ id }) => id === pid) ?? refuse('拼团已结束')
  const open = groups().find((group) => group.id === wanted && group.product === product && isWaiting(group))
  if (open) return open
  const group = { id: newId(), product, people: [], ends: now() + DAY }
  all.push(group)
  return group
}

/** Somebody who has paid joins. Answers the group, and the orders of all who are in it once nobody is missing any more. */
export function joinGroup(pid: number, wanted: number, uid: number, order: number) {
  const group = groupFor(pid, wanted)
  group.people.push({ uid, order })
  return { id: group.id, complete: missing(group) ? [] : group.people.map((one) => one.order) }
}
/** Whoever gives up makes room for somebody else. */
export function leaveGroup(order: number) {
  for (const { people } of all) {
    const place = people.findIndex((one) => one.order === order)
    if (place >= 0) people.splice(place, 1)
  }
}

const membersOf = (group: Group): (typeof groupingGroup)['lists'] =>
  group.people.map(({ uid, order }) => ({
    id: order,
    oid: order,
    uid,
    ...publicProfileOf(memberById(uid)),
    difference: missing(group),
    end_time_second: Math.max(group.ends - now(), 0),
  }))

export function openGroups(product: Product): typeof groupingInfo {
  const open = groups().filter((group) => group.product === product && group.people.length && isWaiting(group))
  return {
    group_price: yuan(atTenths(fen(product.price), product.group_discount)),
    number: open.length,
    data: open.map((group) => ({ ...membersOf(group)[0]!, id: group.id })),
  }
}

/** The group to which an order belongs. */
export function groupOf(order: string | number) {
  const group = groups().find(({ people }) => people.some((one) => one.order === Number(order)))
  if (!group) return undefined
  const { id, product } = group
  return { product, groups: { id, status: missing(group) ? (isWaiting(group) ? 0 : 2) : 1, lists: membersOf(group) } }
}
export const groupTerms = (product: Product) => ({
  avatar_ar: groups()
    .filter((group) => group.product === product)
    .flatMap(({ people }) => people.map(({ uid }) => memberById(uid)!.avatar)),
})
