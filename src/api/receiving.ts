import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** Somebody who comes to people's homes. */
export const receivingMasterRecord = {
  id: 0,
  uid: 0,
  name: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  station: '',
  employment: 0,
  introduce: '',
  complete_number: 0,
}

export const getReceiving = {
  /** The region whose masters serve a place; false: none does. */
  getReceivingRegionList: post<{ latitude: Id; longitude: Id }>('/mobile/receiving/index').gives(
    undefined as Id | false | undefined,
  ),
  getReceivingMasterList: post<Partial<Paging>>('/mobile/receiving/lists').gives([receivingMasterRecord]),
}
