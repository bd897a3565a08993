import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** `aid`: the post; `created_time`: when it was collected; `piclink`: pictures as JSON. */
export const cityinfoCollectRow = { aid: 0, title: '', created_time: 0, piclink: '' }

export const getCityinfo = {
  /** Puts it among the favourites or takes it out, and says which. */
  exchangeCityinfoCollect: post<{ id: Id }>('/mobile/collect/class_collect').gives(''),
  getCityinfoCollect: post<Paging>('/mobile/collect/class_collect_lists').gives([cityinfoCollectRow]),
}
