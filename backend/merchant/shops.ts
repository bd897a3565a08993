import { kilometres } from '@/domain/distance'
import { yuan } from '@/domain/money'
import { shaped } from '@/domain/record'
import { type Member, memberById, memberOf } from '~/accounts/members'
import { refuse } from '~/core'
import { findRow, newId } from '~/rows'
import { table } from '~/seed'

const known = table('merchants', {
  id: 0,
  shop_title: '',
  shop_logo: '',
  shop_recommend: '',
  shop_business_hours: '',
  shop_province: '',
  shop_city: '',
  shop_area: '',
  shop_town: '',
  shop_address: '',
  shop_latitude: 0,
  shop_longitude: 0,
  collect_number: 0,
  receiving_number: 0,
  rider_reward: 0,
  shop_is_rider: 0,
  shop_chain_status: 0,
  shop_chain_style: 0,
  notice: '',
  banner: '',
})

/** What its owner can change; where a text lists something, it is joined by "@". */
export const shops = known.map(({ banner, notice, ...shop }) => ({
  ...shop,
  shop_tel: `154${10_000_000 + shop.id * 1101}`,
  /** Its tags, which are also read as its notice. */
  shop_recommend: [shop.shop_recommend, notice].join('@'),
  /** The platform's categories that it works in. */
  shop_cate: '',
  /** Slides, what stands above its products, and the code of its money account. */
  shop_piclink: banner,
  jg_img: '',
  shop_wechat: '',
  /** Goods of less aren't brought. */
  shop_minimum_money: yuan(shop.shop_is_rider && shop.shop_chain_status !== 2 ? 2000 : 0),
  /** What insuring a visit costs. */
  bx_fee: yuan(300),
  is_voice: 1,
}))
export type Shop = (typeof shops)[number]
/** Nothing for the platform's own goods. */
export const shopOf = (sid: number) => shops.find(({ id }) => id === sid)
/** A shop by its id or, as the code on its counter names it, by its owner's `uid`. */
export const shopNamed = (id: string) => findRow(shops, memberOf(id)?.sid || id)
/** The shop of the signed-in merchant: whoever changes something of a shop must own it. */
export const ownShop = (me: Member) => shopOf(me.sid) ?? refuse('您还不是商家')
/** A new shop, empty but for what is known. */
export function openShop(known: Partial<Shop>) {
  const shop = shaped({ shop_chain_status: 1, is_voice: 1, ...known, id: newId() }, shops[0]!)
  shops.push(shop)
  return shop
}

/** Those who come to people's homes for a merchant, as everybody may know them. Where they live is told elsewhere. */
export const workers = table('workers', {
  id: 0,
  name: '',
  avatar: '',
  introduce: '',
  uid: 0,
  sid: 0,
  station: '',
  employment: 0,
  label: '',
  receiving_is_appoint: 0,
  quota: 0,
  /** Pictures, joined by "@" or as JSON text. */
  introduce_piclink: '',
  certificate: '',
}).map((worker) => {
  const { sex = 0, birthday = 0 } = memberById(worker.uid) ?? {}
  const is_work = worker.id === 7 ? 0 : 1 // one has a day off
  return { ...worker, is_work, sex, birthday, sids: [worker.sid] }
})
export type Worker = (typeof workers)[number]
/** Who works for a merchant. `sid` is the first of them, for those who work for several. */
export const workersAt = (sid: number) => workers.filter(({ sids }) => sids.includes(sid))

interface Place {
  latitude: string
  longitude: string
}
/** -1 when it is not known from where. */
export const kilometresTo = ({ shop_latitude: latitude, shop_longitude: longitude }: Shop, from: Place) =>
  kilometres(from, { latitude, longitude })
/** The nearest first; from nowhere in the order of the tables. */
export const around = (from: Place, chosen = shops) =>
  [...chosen].sort((a, b) => kilometresTo(a, from) - kilometresTo(b, from))
