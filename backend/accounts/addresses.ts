import { userAddress } from '@/api/user'
import { isMobile } from '@/domain/person'
import { empty, same } from '@/domain/record'
import { refuse } from '~/core'
import { placeOf } from '~/outside/places'
import { add, edit, findRow, need, perMember, pickFields, remove } from '~/rows'
import { table } from '~/seed'
import type { Member } from './members'

type Address = typeof userAddress

export const addressesOf = perMember((me): Address[] =>
  table('addresses', { uid: 0, ...userAddress })
    .filter(({ uid }) => uid === me.id)
    .map((row) => pickFields(row, userAddress)),
)

/** The one that was picked; it may have been deleted on another phone since. */
export const pickedAddress = (me: Member, id: string) =>
  addressesOf(me).find((one) => same(one.id, id)) ?? refuse('收货地址已被删除，请重新确认')

/** There is always one default address, as long as there is any. */
export function makeDefault(me: Member, id: string | number) {
  const chosen = findRow(addressesOf(me), id)
  for (const address of addressesOf(me)) address.is_show = address === chosen ? 1 : 0
  return chosen
}

const FIELDS = [
  'name',
  'tel',
  'province',
  'city',
  'area',
  'town',
  'address',
  'latitude',
  'longitude',
] as const satisfies (keyof Address)[]

/** The same text says the same: who gets it, and where. */
export const postalText = (address: Address) => FIELDS.map((field) => address[field]).join('\n')

/** A place may be unknown, but not off the globe. */
export function checkPosition({ latitude, longitude }: Record<'latitude' | 'longitude', string>) {
  if (!(Math.abs(Number(latitude)) <= 90 && Math.abs(Number(longitude)) <= 180)) refuse('位置信息有误，请重新选择地址')
}

/** Checked before it is taken over, so that a refused change leaves the address as it was. */
function filled(address: Address, form: object) {
  const changed = edit({ ...address }, form, FIELDS)
  need(changed, { name: '收货人姓名', province: '所在区域', city: '所在区域', address: '详细地址' })
  if (!isMobile(changed.tel)) refuse('请输入正确格式的电话号码')
  checkPosition(changed)
  const place = changed.latitude ? undefined : placeOf(changed) // what is typed comes without one
  return place ? { ...changed, latitude: String(place.lat), longitude: String(place.lng) } : changed
}

export function addAddress(me: Member, form: { is_show: string }) {
  const address = add(addressesOf(me), filled(empty(userAddress), form))
  return form.is_show === '1' || addressesOf(me).length === 1 ? makeDefault(me, address.id) : address
}

export function editAddress(me: Member, form: { id: string }) {
  const address = findRow(addressesOf(me), form.id)
  return Object.assign(address, filled(address, form))
}

export function removeAddress(me: Member, id: string) {
  const { is_show } = findRow(addressesOf(me), id)
  remove(addressesOf(me), id)
  const [next] = addressesOf(me)
  if (is_show && next) next.is_show = 1
  return ''
}
