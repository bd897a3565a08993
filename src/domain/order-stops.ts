import type { OrderInfo } from './order'
import { KIND } from './product'

/** Kinds of errands. */
export const ERRAND = { send: 1, fetch: 2, buy: 3 } as const
export const ERRANDS: Record<number, string> = { 1: '帮我送', 2: '帮我取', 3: '帮我买' }

export const isPurchase = (order: OrderInfo) => order.types === KIND.errand && order.run_types === ERRAND.buy

const buyer = (order: OrderInfo) => ({
  label: '送货',
  name: order.mail_name,
  tel: order.mail_tel,
  address: order.mail_address || order.mail_area + order.mail_town, // riders learn the door when they take it
  latitude: order.mail_latitude,
  longitude: order.mail_longitude,
})

/** Where a rider goes, first and then; nowhere when the order doesn't say. */
export function stopsOf(order: OrderInfo) {
  const { shop } = order
  if (isPurchase(order)) {
    const { mail_address3, mail_latitude3: latitude, mail_longitude3: longitude } = order
    return [
      { label: '购买', name: '', tel: '', address: mail_address3 || '就近购买', latitude, longitude },
      buyer(order),
    ]
  }
  if (order.types === KIND.errand || order.types === KIND.secondHand) {
    const to = {
      label: '送货',
      name: order.mail_name2,
      tel: order.mail_tel2,
      address: order.mail_address2 || order.mail_area2 + order.mail_town2,
      latitude: order.mail_latitude2,
      longitude: order.mail_longitude2,
    }
    return [{ ...buyer(order), label: '取货' }, to]
  }
  if (!order.sid || !shop?.id) return []
  const from = {
    label: '取货',
    name: shop.shop_title,
    tel: shop.shop_tel,
    address: shop.shop_address,
    latitude: shop.shop_latitude,
    longitude: shop.shop_longitude,
  }
  return [from, buyer(order)]
}
