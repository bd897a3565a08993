import { kilometres } from '@/domain/distance'
import { shopInfo } from '@/domain/product'
import { memberById } from '~/accounts/members'
import { table } from '~/seed'

export const shops = table('merchants', {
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
  shop_score: 0,
  collect_number: 0,
  receiving_number: 0,
  server_number: 0,
  shop_sale: 0,
  rider_reward: 0,
  shop_is_rider: 0,
  shop_chain_status: 0,
  shop_chain_style: 0,
  notice: '',
  banner: '',
})
export type Shop = (typeof shops)[number]
/** Nothing for the platform's own goods. */
export const shopOf = (sid: number) => shops.find(({ id }) => id === sid)

export const telOf = ({ id }: Shop) => `154${10_000_000 + id * 1101}`

/** Those who come to people's homes for a merchant. */
export const workers = table('workers', {
  ...shopInfo.receiving_ar,
  uid: 0,
  sid: 0,
  station: '',
  employment: 0,
}).map((worker) => ({ ...worker, avatar: memberById(worker.uid)?.avatar ?? '' }))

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
