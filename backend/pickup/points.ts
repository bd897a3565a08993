import { type extractRecord, type pickupPoint, pointForm } from '@/api/mention'
import { kilometres, nearer } from '@/domain/distance'
import { isMobile } from '@/domain/person'
import { applicationsFor } from '~/accounts/applications'
import type { Member } from '~/accounts/members'
import { refuse } from '~/core'
import { points } from '~/orders/delivery'
import { edit, findRow, need, newId, perMember } from '~/rows'

/** What its keeper is really called, which shoppers don't learn. */
const keepers = perMember(({ name }) => ({ name }))

function check(sent: object) {
  if (!isMobile((sent as typeof pointForm).tel)) refuse('手机号码格式错误')
  need(sent, { name: '真实姓名', title: '门店名称', province: '所属区域', add: '详细地址', piclink: '门头照' })
}

const applications = applicationsFor({
  title: '自提点申请',
  form: pointForm,
  check,
  role: 'mention_id',
  gives({ name, title, tel, piclink, ...place }, who) {
    const { province, city, area, town, add, latitude, longitude, business_hours } = place
    const id = newId()
    keepers(who).name = name
    points.push({ id, title, tel, piclink, province, city, area, town, add, latitude, longitude, business_hours })
    return id
  },
  page: '/pages/sub/mention/mention_apply',
  next: '/pages/sub/mention/mention_writeoff',
})
export const applyForPoint = applications.file

const keptBy = ({ mention_id }: Member) => points.find(({ id }) => id === mention_id)

/** What somebody keeps, or has applied for. */
export function ownPoint(me: Member): typeof extractRecord | null {
  const point = keptBy(me)
  return point ? { ...point, ...keepers(me), is_check: 1, remark: '' } : applications.of(me)
}

/** Changes what somebody keeps, or sends in a refused application once more. */
export function savePoint(me: Member, form: object) {
  const point = keptBy(me)
  if (!point) return applications.file(me, form)
  check({ ...point, ...keepers(me), ...form })
  const { name: _, ...place } = pointForm
  edit(point, form, Object.keys(place) as (keyof typeof place)[])
  edit(keepers(me), form, ['name'])
}

// ---- where people collect

/** The one that somebody has chosen, and those that were kept for later. */
const chosen = perMember(() => ({ id: 0, kept: new Set<number>() }))

type Place = Record<'latitude' | 'longitude', string>
/** The nearest first; how far those are of which nobody knows the place isn't told. */
const around = (place: Place) =>
  points.map((point) => ({ point, away: kilometres(point, place) })).sort((a, b) => nearer(a.away, b.away))

export const pointsFor = (me: Member, place: Place, onlyKept: boolean): (typeof pickupPoint)[] =>
  around(place)
    .map(({ point }) => ({
      ...point,
      is_selected: point.id === chosen(me).id,
      is_collect: chosen(me).kept.has(point.id),
    }))
    .filter(({ is_collect }) => is_collect || !onlyKept)

/** At the checkout the chosen one comes first; distances are in metres there. */
export const pointsAtCheckout = (me: Member, place: Place) =>
  around(place)
    .map(({ point, away }) => ({ ...point, distance: Math.max(Math.round(away * 1000), 0) }))
    .sort((a, b) => Number(b.id === chosen(me).id) - Number(a.id === chosen(me).id))

export function collectAt(me: Member, id: string) {
  chosen(me).id = findRow(points, id).id
}
export const keep = (me: Member, id: string) => void chosen(me).kept.add(findRow(points, id).id)
export const drop = (me: Member, id: string) => void chosen(me).kept.delete(Number(id))
