import { distanceText, kilometres } from '@/domain/distance'
import type { OrderInfo } from '@/domain/order'
import { KIND } from '@/domain/product'
import { store } from '@/store'

/** How far the user is from where a visit takes place, in kilometres; -1 when that isn't known. */
export const wayTo = ({ mail_latitude: latitude, mail_longitude: longitude }: OrderInfo) =>
  kilometres({ latitude, longitude }, store.userNowPosition)

/** The same for people; of what waits for anybody the place is known to about a kilometre. Empty when nothing is known. */
export function wayText(order: OrderInfo) {
  const way = wayTo(order)
  if (way <= 0) return ''
  return order.types === KIND.service && order.status === '已支付'
    ? `约${Math.max(1, Math.round(way))}km`
    : distanceText(way * 1000)
}
