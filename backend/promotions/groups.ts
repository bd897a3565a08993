import { fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { atTenths, type groupingGroup, type groupingInfo } from '@/domain/promotion'
import { members } from '~/accounts/members'
import { type Product, products } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'

const goods = products.filter(({ types }) => types === KIND.group)

/** Neighbours who wait for others to join; a group whose time is over begins anew. */
const groups = goods.flatMap((product, i) =>
  [0, 1, 2].map((n) => {
    const id = 7000 + i * 10 + n
    const complete = n === 2
    const joined = complete ? product.group_people : Math.min(n + 1, product.group_people - 1)
    const people = Array.from(
      { length: joined },
      (_, k) => members[i === 0 && n === 0 ? k : 3 + ((id * (k + 3)) % 55)]!,
    )
    return { id, product, people, complete, hours: 3 + ((id * 5) % 17) }
  }),
)
type Group = (typeof groups)[number]

/** The order with which somebody has joined. */
const orderOf = ({ id }: Group, place: number) => id * 10 + place

const membersOf = (group: Group): (typeof groupingGroup)['lists'] =>
  group.people.map(({ id: uid, nickname, username, avatar }, place) => ({
    id: orderOf(group, place),
    oid: orderOf(group, place),
    uid,
    nickname,
    username,
    avatar,
    difference: group.product.group_people - group.people.length,
    end_time_second: group.hours * HOUR - (now() % (group.hours * HOUR)),
  }))

export function openGroups(product: Product): typeof groupingInfo {
  const open = groups.filter((group) => group.product === product && !group.complete)
  return {
    group_price: yuan(atTenths(fen(product.price), product.group_discount)),
    number: open.length,
    data: open.map((group) => ({ ...membersOf(group)[0]!, id: group.id })),
  }
}

/** The group to which an order belongs. */
export function groupOf(order: string) {
  const group = groups.find((group) => group.people.some((_, place) => orderOf(group, place) === Number(order)))
  if (!group) return refuse('拼团不存在')
  return { product: group.product, groups: { id: group.id, status: Number(group.complete), lists: membersOf(group) } }
}
export const groupTerms = (product: Product) => ({
  avatar_ar: groups
    .filter((group) => group.product === product)
    .flatMap(({ people }) => people.map((one) => one.avatar)),
})
