import type { MapMark } from '@/common/map/map-view.vue'
import type { OrderInfo } from '@/domain/order'
import { isPurchase, stopsOf } from '@/domain/order-stops'
import { KIND } from '@/domain/product'
import type { Id } from '@/domain/record'

/** Coordinates arrive as texts, and empty where nobody knows the place; the map leaves those out. */
const mark = (kind: MapMark['kind'], label: string, latitude: Id, longitude: Id): MapMark => ({
  kind,
  label,
  latitude: Number(latitude),
  longitude: Number(longitude),
})

/** Where the goods come from and go to, and in between whoever brings them. */
export function marksOf(order: OrderInfo): MapMark[] {
  const { types, status, rider_latitude, rider_longitude, rider_extract_ar: store } = order
  const riding = { 已领取: '骑手取货中', 配送中: '骑手配送中', 已发货: '骑手配送中' }[status as string]
  const rider = riding ? [mark('rider', riding, rider_latitude, rider_longitude)] : []
  if (types !== KIND.errand)
    return [
      ...rider,
      mark('shop', '取货点', store.latitude, store.longitude),
      mark('home', '收货地址', order.mail_latitude, order.mail_longitude),
    ]
  const kinds = [isPurchase(order) ? 'buy' : 'from', 'to'] as const
  return [
    ...rider,
    ...stopsOf(order).map(({ address, latitude, longitude }, i) => mark(kinds[i]!, address, latitude, longitude)),
  ]
}
