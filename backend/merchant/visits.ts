/** Who has looked at what somebody shares, when, and for how long. */
import type { trackedCustomer } from '@/api/drag'
import { parts, same } from '@/domain/record'
import { byUsername, type Member, memberById } from '~/accounts/members'
import { products } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { articles } from '~/news/articles'
import { findRow, newId } from '~/rows'
import { table } from '~/seed'

const things = { product: products, news: articles }
export type Kind = keyof typeof things
export type Thing = (typeof things)[Kind][number]
export const thingOf = (kind: Kind, id: string): Thing => findRow<Thing>(things[kind], id)

/** What a sharer keeps of somebody, from the first visit on. */
export interface Customer {
  id: number
  sharer: Member
  who: Member
  level: number
  /** The newest first. */
  log: (typeof trackedCustomer)['log']
}
export interface Visit {
  customer: Customer
  kind: Kind
  thing: Thing
  begun: number
  /** When the phone has last said that it goes on. */
  heard: number
  seconds: number
}

export const customers: Customer[] = []
/** The newest first. */
const visits: Visit[] = []
export const visitsTo = (me: Member) => visits.filter(({ customer }) => customer.sharer === me)

/** The demo members have shared something for weeks, and looked after those who came. */
const past = { id: 0, uid: 0, tid: 0, custom_type: 0, hours_ago: 0, products: '', news: '', log: '' }
for (const { id, uid, tid, custom_type: level, hours_ago, products, news, log } of table('customers', past)) {
  const written = parts(log).map((note) => {
    const [, hours, content = ''] = /^(\d+):(.*)$/.exec(note) ?? []
    return { follow_time: now() - Number(hours) * HOUR, content }
  })
  const customer = { id, sharer: memberById(uid)!, who: memberById(tid)!, level, log: written }
  customers.push(customer)

  const looks = (kind: Kind, list: string) =>
    parts(list).flatMap((look) => {
      const [thing = '', times] = look.split('*')
      return Array.from({ length: Number(times) }, () => ({ kind, thing: thingOf(kind, thing) }))
    })
  const seen = [...looks('product', products), ...looks('news', news)]
  const last = now() - hours_ago * HOUR
  const first = Math.min(written.at(-1)?.follow_time ?? last, last - seen.length * 15 * HOUR) - HOUR
  for (const [i, look] of seen.entries()) {
    const begun = Math.round(last - (last - first) * (i / (seen.length - 1 || 1)) ** 1.5) // ever more often
    visits.push({ customer, ...look, begun, heard: begun, seconds: 8 + ((tid * 17 + i * 31) % 75) })
  }
}
visits.sort((a, b) => b.begun - a.begun)

/** Somebody opens what another has shared: 1 when that one is told. */
export function come(who: Member, kind: Kind, id: string, tshare: string) {
  const sharer = byUsername(tshare)
  if (!sharer || sharer === who) return 0
  const thing = thingOf(kind, id)
  let customer = customers.find((one) => one.sharer === sharer && one.who === who)
  if (!customer) {
    customer = { id: newId(), sharer, who, level: 0, log: [] }
    customers.push(customer)
  }
  visits.unshift({ customer, kind, thing, begun: now(), heard: now(), seconds: 0 })
  return 1
}

/** Phones tell every ten seconds that a visit goes on; what a silence lasts longer was spent elsewhere. */
const BEAT = 10
export function goOn(who: Member, kind: Kind, id: string, tshare: string) {
  const visit = visits.find(
    (one) =>
      one.customer.who === who &&
      one.customer.sharer === byUsername(tshare) &&
      one.kind === kind &&
      same(one.thing.id, id),
  )
  if (!visit) return
  visit.seconds += Math.min(now() - visit.heard, BEAT)
  visit.heard = now()
}
