import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** `created_time`: when it was collected; `piclink`: pictures joined by "@". Many posts have no title. */
export const topicCollectRow = { id: 0, title: '', content: '', created_time: 0, piclink: '' }

export const getTrends = {
  getCollectTopic: post<Paging>('/mobile/trends/collect').gives([topicCollectRow]),
  cancelTopicCollect: post<{ id: Id }>('/mobile/trends/del_trends_collect').gives(''),
}
