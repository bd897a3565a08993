import { kilometres } from '@/domain/distance'
import type { OrderInfo } from '@/domain/order'
import { store } from '@/store'

/** How far the user is from where a visit takes place, in kilometres; -1 when that isn't known. */
export const wayTo = ({ mail_latitude: latitude, mail_longitude: longitude }: OrderInfo) =>
  kilometres({ latitude, longitude }, store.userNowPosition)
