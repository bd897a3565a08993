import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

export const materialCollectRow = {
  id: 0,
  title: '',
  /** When it was collected. */
  created_time: 0,
  /** 0: pictures, 1: a video. */
  types: 0,
  /** Pictures as JSON. */
  piclink: '',
  video: '',
}

export const getMaterial = {
  getCollectList: post<Paging>('/mobile/source_material/my_lists').gives([materialCollectRow]),
  cancelCollectMaterial: post<{ id: Id }>('/mobile/source_material/del_collect').gives(''),
}
