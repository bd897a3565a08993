import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** `did`: the course; `created_time`: when it was collected. */
export const collegeCollectRow = { did: 0, title: '', piclink: '', created_time: 0 }

export const getCollege = {
  getMyCollectCollege: post<Paging>('/mobile/discuss/my_collect').gives([collegeCollectRow]),
  cancelCollectCollege: post<{ id: Id }>('/mobile/discuss/del_collect').gives(''),
}
