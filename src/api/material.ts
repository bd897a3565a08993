import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

const material = {
  id: 0,
  /** 0: pictures, 1: a video. */
  types: 0,
  /** All that it says, with line breaks. */
  title: '',
  /** Pictures as JSON. */
  piclink: '',
  video: '',
  created_time: 0,
}
/** `created_time`: when it was collected. */
export const materialCollectRow = material
export const materialInfo = {
  ...material,
  collect: 0,
  is_collect: 0,
  /** How many like it, odd as the name is. */
  link: 0,
  is_like: 0,
  /** How often something was said about it. */
  comment: 0,
}
export const materialCate = { id: 0, title: '' }

/** What the platform offers for passing on. */
export const getMaterial = {
  getMaterialCate: post('/mobile/source_material/cate').gives([materialCate]),
  getMaterialList: post<Paging & { title?: string; cate_id?: Id }>('/mobile/source_material/lists').gives([
    materialInfo,
  ]),
  getCollectList: post<Paging>('/mobile/source_material/my_lists').gives([materialCollectRow]),
  submitCollectMaterial: post<{ id: Id }>('/mobile/source_material/collect'),
  cancelCollectMaterial: post<{ id: Id }>('/mobile/source_material/del_collect').gives(''),
  submitLikeMaterialList: post<{ id: Id }>('/mobile/source_material/like'),
  cancelLikeMaterial: post<{ id: Id }>('/mobile/source_material/del_like'),
  /** Staff alone publish. `piclink`: pictures as JSON. */
  submitMaterial: post<{
    types: 0 | 1
    content: string
    cate_id: Id
    piclink: string
    video: string
    video_id: string
    video_piclink: string
  }>('/mobile/source_material/saveadd'),
}
