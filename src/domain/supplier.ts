import type { Yuan } from './money'
import { parts } from './record'

/** Where a merchant is, and how it is reached. */
export const shopPlace = {
  shop_tel: '',
  shop_province: '',
  shop_city: '',
  shop_area: '',
  shop_town: '',
  shop_address: '',
  shop_latitude: '',
  shop_longitude: '',
}

/** A merchant in a list. */
export const nearbySupplier = {
  id: 0,
  shop_title: '',
  shop_logo: '',
  shop_latitude: '',
  shop_longitude: '',
  shop_city: '',
  shop_area: '',
  shop_town: '',
  shop_address: '',
  shop_business_hours: '',
  shop_score: 0,
  /** Takeaway: 0 closed, 1 pickup and delivery, 2 pickup only, 3 delivery only. */
  shop_chain_status: 0,
  /** Above 0: a takeaway merchant. */
  shop_is_rider: 0,
  shop_sale: 0,
  rider_reward: '' as Yuan,
  receiving_number: 0,
  server_number: 0,
  product_lists: [{ id: 0, piclink: '', title: '' }],
}

/** Has people who come to customers. */
export const isInstitution = ({ receiving_number }: { receiving_number: number }) => receiving_number > 0

/** The page of a merchant: takeaway, those who come to people's homes, or goods. */
export function shopPage(shop: { shop_is_rider: number; receiving_number: number }) {
  if (shop.shop_is_rider > 0) return '/pages/supplier/takeaway/takeaway_shop'
  return isInstitution(shop) ? '/pages/made/supplier/supplier' : '/pages/shop/supplier/supplier'
}

/** What was sold in a month, in a list: told exactly only while it is little. */
export const soldText = (number: number) => (number > 2000 ? `${Math.floor(number / 100)}00+` : String(number))

/** A shop's notice is made of its tags. */
export const noticeOf = ({ shop_recommend }: { shop_recommend: string }) => parts(shop_recommend).join(' ')
