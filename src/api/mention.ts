import { orderInfo } from '@/domain/order'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** Pickup points, seen by those who run them. */
export const getMention = {
  /** `status`: "待提货订单" or "已提货订单". */
  getMentionLists: post<Paging & { status?: string }>('/mobile/mention/lists').gives([orderInfo]),
  getExtractCompleteLifting: post<{ id: Id }>('/mobile/extract/complete_lifting'),
  /** The order that a code belongs to. */
  getWriteIndex: post<{ write: string }>('/mobile/write/index').gives(orderInfo),
  /** Redeems it, once. */
  getWriteConfirm: post<{ id: Id; write: string }>('/mobile/write/confirm'),
}
