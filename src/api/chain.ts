import type { Id } from '@/domain/record'
import { productReview } from './product'
import { type Paging, post } from './request'

/** What a buyer says of a shop. `rating_cn`: the buyer's level; `piclink`: paths; `title`: what it was that was bought. */
export const storeReview = { ...productReview, piclink: [''], rating_cn: '', title: '' }

export const getChain = {
  getChainReview: post<Paging & { id: Id }>('/mobile/chain/review').gives([storeReview]),
}
