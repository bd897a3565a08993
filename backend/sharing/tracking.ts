/** What sharers see of those who look at what they have shared, and what they note about them. */
import { type customerDetail, ranked, type sharedThing, type trackedCustomer } from '@/api/drag'
import { LEVELS } from '@/domain/customer'
import { publicName } from '@/domain/person'
import { type Id, parts, same } from '@/domain/record'
import { timeText } from '@/domain/time'
import { type Member, publicProfileOf } from '~/accounts/members'
import { DAY, dayOf, now } from '~/clock'
import { refuse } from '~/core'
import { allOrders } from '~/orders/order'
import { findRow, need } from '~/rows'
import { type Customer, customers, type Kind, type Thing, thingOf, type View, viewsOf } from './views'

/** Views of products and articles; of a whole shop its owner hears elsewhere. */
const seenOf = (me: Member) => viewsOf(me).filter((view) => view.kind !== 'shop')
type Seen = Exclude<View, { kind: 'shop' }>

/** Views by what they have in common: who, or what, was there last comes first. */
const grouped = <T>(views: Seen[], of: (view: Seen) => T) =>
  [...new Set(views.map(of))].map((key) => {
    const theirs = views.filter((view) => of(view) === key)
    const seconds = theirs.reduce((sum, view) => sum + view.seconds, 0)
    return { key, views: theirs, last: theirs[0]!, hits: theirs.length, seconds }
  })
const byCustomer = (views: Seen[]) => grouped(views, ({ customer }) => customer)
const byThing = (views: Seen[]) => grouped(views, ({ thing }) => thing)

const pictured = ({ title, piclink }: Thing) => ({ title, piclink: parts(piclink)[0] ?? '' })

// ---- what was shared

/** More faces than fit beside each other. */
const FACES = 12
export const sharedBy = (me: Member, kind: Kind): (typeof sharedThing)[] =>
  byThing(seenOf(me).filter((view) => view.kind === kind)).map(({ key: thing, views }) => {
    const people = byCustomer(views).map(({ key }) => key.who)
    return {
      pid: kind === 'product' ? thing.id : 0,
      nid: kind === 'news' ? thing.id : 0,
      ...pictured(thing),
      view_ar: people.slice(0, FACES).map(({ avatar }) => avatar),
      view_num: people.length,
    }
  })

const lookedAt = (me: Member, thing: Thing) => seenOf(me).filter((view) => view.thing === thing)
export function sharedHead(me: Member, kind: Kind, id: string) {
  const thing = thingOf(kind, id)
  return { ...pictured(thing), created_time: thing.created_time, hit: lookedAt(me, thing).length }
}
export const viewersAt = (me: Member, kind: Kind, id: string) =>
  byCustomer(lookedAt(me, thingOf(kind, id))).map(({ key: { who }, hits, seconds }) => ({
    uid: who.id,
    ...publicProfileOf(who),
    view_time_num: seconds,
    hit_num: hits,
  }))

/** Whoever was here in the last three days, and what was looked at, by all that is known of them. */
export function ranking(me: Member, by: string): (typeof ranked)[] {
  const since = dayOf(now() - 2 * DAY)
  const all = seenOf(me)
  if (by === 'product')
    return byThing(all.filter(({ kind }) => kind === 'product'))
      .filter(({ last }) => last.begun >= since)
      .sort((a, b) => b.hits - a.hits)
      .map(({ key, hits, seconds }) => ({
        ...ranked,
        id: key.id,
        ...pictured(key),
        hit_all: hits,
        view_time: seconds,
      }))
  const people = byCustomer(all).filter(({ last }) => last.begun >= since)
  if (by === 'hit') people.sort((a, b) => b.hits - a.hits)
  if (by === 'view_time') people.sort((a, b) => b.seconds - a.seconds)
  return people.map(({ key: { who }, last, hits, seconds }) => ({
    ...ranked,
    uid: who.id,
    ...publicProfileOf(who),
    nickname: publicName(who), // the only name that a ranking has
    last_time: last.begun,
    view_time: seconds,
    hit: hits,
    pro_title: last.thing.title,
  }))
}

// ---- customers

/** The phone of somebody who has ordered from the shop of the member; of others it is nobody's business. */
const phoneOf = (who: Member, me: Member) =>
  allOrders().some(({ sid, uid }) => sid && sid === me.sid && uid === who.id) ? who.tel : ''

const customersOf = (me: Member): (typeof trackedCustomer)[] =>
  byCustomer(seenOf(me)).map(({ key: { id, who, level, log }, last, hits, seconds }) => ({
    id,
    uid: who.id,
    ...publicProfileOf(who),
    tel: phoneOf(who, me),
    custom_type: level,
    view_last_time: last.begun,
    hit_all: hits,
    view_time_all: seconds,
    content: log,
    log,
  }))

const OTHERS = LEVELS.at(-1)!.value
/** Those of a level; whoever has none yet is among the others. */
export const customersAt = (me: Member, level: Id) =>
  customersOf(me).filter(({ custom_type }) => same(custom_type || OTHERS, level))
/** Those with whom something was agreed, the latest first. */
export const followedBy = (me: Member) =>
  customersOf(me)
    .filter(({ log }) => log.length)
    .sort((a, b) => b.log[0]!.follow_time - a.log[0]!.follow_time)

/** One of them, with the products or articles that they have looked at. */
export function customerOf(me: Member, uid: Id, kind: Kind): typeof customerDetail {
  const all = byCustomer(seenOf(me))
  const { key: customer, views, last } = all.find(({ key }) => same(key.who.id, uid)) ?? refuse('内容不存在或已删除')
  const { id: follow_id, who, level } = customer
  const seen = byThing(views.filter((view) => view.kind === kind))
    .sort((a, b) => b.hits - a.hits)
    .map(({ key, hits, seconds }) => ({ ...pictured(key), hit_num: hits, view_time: seconds }))
  return {
    follow_id,
    custom_ar: {
      ...publicProfileOf(who),
      last_time: last.begun,
      tel: phoneOf(who, me),
      follow_id,
      custom_type: level,
    },
    product_ar: kind === 'product' ? seen : [],
    news_ar: kind === 'news' ? seen : [],
    // whoever has brought them here, if that one knows what was shared
    tid_ar: all
      .filter(({ key }) => key.who.id === who.tid)
      .map(({ key, last }) => ({ ...publicProfileOf(key.who), last_time: last.begun })),
  }
}

const own = (me: Member, id: Id): Customer =>
  findRow(
    customers.filter(({ sharer }) => sharer === me),
    id,
  )
export function setLevel(me: Member, id: Id, level: Id) {
  const { value } = LEVELS.find(({ value }) => same(value, level)) ?? refuse('请选择客户类型')
  own(me, id).level = value
}

const MOST = 500
interface Note {
  follow_id: string
  follow_time: string
  content: string
  custom_type: string
}
/** Notes what was agreed with a customer, and perhaps another level. */
export function follow(me: Member, { follow_id, follow_time, content, custom_type }: Note) {
  const { log } = own(me, follow_id)
  need({ content }, { content: '跟进内容' })
  if (content.length > MOST) refuse(`跟进内容最多${MOST}字`)
  if (custom_type) setLevel(me, follow_id, custom_type)
  log.push({ follow_time: Number(follow_time) || now(), content })
  log.sort((a, b) => b.follow_time - a.follow_time)
}

// ---- figures

const hitsOn = (me: Member, daysAgo: number) =>
  seenOf(me).filter(({ begun }) => dayOf(begun) === dayOf(now() - daysAgo * DAY)).length

/** How often was looked: ever, today, yesterday. */
export const traffic = (me: Member) => ({ num_1: seenOf(me).length, num_2: hitsOn(me, 0), num_3: hitsOn(me, 1) })
export function lastWeek(me: Member) {
  const days = [6, 5, 4, 3, 2, 1, 0]
  return { day: days.map((ago) => timeText(now() - ago * DAY, 'mm-dd')), num: days.map((ago) => hitsOn(me, ago)) }
}
