import type { Id } from '@/domain/record'
import { post } from './request'

export const getDelivery = {
  /** The store that delivers to a place; false: none does. */
  getDeliveryStoreList: post<{ latitude: Id; longitude: Id }>('/mobile/rider/extract').gives(
    undefined as Id | false | undefined,
  ),
}
