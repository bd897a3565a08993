import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** A category with those below it. */
export interface CityinfoCate {
  id: number
  title: string
  piclink: string
  z: CityinfoCate[]
}
export const cityinfoCate: CityinfoCate = {
  id: 0,
  title: '',
  piclink: '',
  get z() {
    return [cityinfoCate]
  },
}

/** One thing that a category asks for, and what a classified answers. */
export const cityinfoField = {
  title: '',
  /** The key under which the value travels. */
  iden: '',
  /** 1: a line, 2: one of several, 3: some of several, 4: one from a picker, 5: a time, 7: a text, 8: a region. */
  types: 0,
  /** The options joined by "@"; of a region how many levels. */
  parameter: '',
  /** Stands in the empty field, and says what is missing. */
  default: '',
  /** 1: it must be filled in. */
  is_verification: 0,
  value: '',
}

export const cityinfoComment = {
  ...profile,
  rating: '',
  reply_info: '',
  created_time: 0,
}

const shown = {
  id: 0,
  title: '',
  remark: '',
  /** Joined by "@". */
  label: '',
  contacts_phone: '',
  avatar: '',
  field: [cityinfoField],
  /** Pictures as JSON. */
  img: '',
  created_time: 0,
  visit_number: 0,
  visit_data: [{ avatar: '' }],
  reply_number: 0,
}
/** A classified in a list. */
export const cityinfoRow = {
  ...shown,
  main_id: 0,
  cid: 0,
  info_number: '',
  /** The names of its categories, from the top. */
  class_title: [''],
  /** So long it stands above the others. */
  top_time: 0,
}
export const cityinfoDetail = {
  ...shown,
  bid: 0,
  contacts_name: '',
  /** The names of its categories, from the top. */
  cid_cn: [''],
  /** Two lines at the foot of its poster. */
  class_title: '',
  class_content: '',
  nickname: '',
  username: '',
  like: 0,
  is_collect: 0,
  info_reply: maybe(cityinfoComment),
}

/** How often a day somebody may refresh; what it costs to stand above the others, and for how many minutes. */
export const cityinfoSetting = { day_number: 0, info_money: '' as Yuan, info_time: 0 }

const concerned = {
  /** The classified. */
  id: 0,
  info_number: '',
  title: '',
  /** The names of its categories, from the top. */
  class: [''],
  created_time: 0,
  reply_info: '',
}
export const myCityinfoReply = concerned
/** Who would like to come by, and how to reach them. */
export const myCityinfoReserve = { ...concerned, name: '', phone: '' }

/** `aid`: the classified; `created_time`: when it was collected; `piclink`: pictures as JSON. */
export const cityinfoCollectRow = { aid: 0, title: '', created_time: 0, piclink: '' }

interface Form {
  title: string
  remark: string
  label: string
  contacts_name: string
  contacts_phone: string
  /** Pictures as JSON. */
  img: string
}
interface Search {
  title?: string
  id?: Id
  /** 1: the newest first, 2: what most have looked at. */
  order_type?: 1 | 2
  /** The nearest first. */
  latitude?: Id
  longitude?: Id
  /** 1: the user's own. */
  type?: 1
}

/** Classifieds, with fields that their categories define. */
export const getCityinfo = {
  // ---- categories
  getParentCateList: post<Partial<Paging> & { id?: '' }>('/mobile/class_info/lists').gives([cityinfoCate]),
  getParentCateList2: post('/mobile/class_info_home/list').gives([cityinfoCate]),
  getSonCateList: post<{ id: Id }>('/mobile/class_info/class_id_lists').gives([cityinfoCate]),
  getCityinfoField: post<{ id: Id }>('/mobile/class_info/class_id').gives([cityinfoField]),

  // ---- reading
  getCityinfoList: post<Paging & Search>('/mobile/class_info/list_info').gives([cityinfoRow]),
  getCityinfoDetail: post<{ id: Id }>('/mobile/class_info/details_info').gives(cityinfoDetail),
  getCityinfoRecommend: post<{ bid: Id; id: Id }>('/mobile/class_info/recommend').gives([cityinfoRow]),
  getCityinfoComment: post<Paging & { id: Id }>('/mobile/class_info/comment_details').gives([cityinfoComment]),

  // ---- one's own
  /** `id`: the category. Each of its fields is a parameter of its own. */
  submitAddCityinfo: post<
    Form & { id: Id; longitude: Id; latitude: Id; address: string; [iden: string]: Id | undefined }
  >('/mobile/class_info/add_info'),
  /** `field`: the values by their keys, as JSON. */
  submitEditCityinfo: post<Form & { id: Id; bid: Id; field: string }>('/mobile/class_info/bdsaveedit'),
  deleteCityinfo: post<{ id: Id }>('/mobile/class_info/bddel'),
  refreshCityinfo: post<{ id: Id }>('/mobile/class_info/refresh'),
  topCityinfo: post<{ id: Id }>('/mobile/class_info/top'),
  getCityinfoSetting: post('/mobile/class_info/get_top_info').gives(cityinfoSetting),
  getMyCommentList: post<Paging & { title?: string }>('/mobile/class_info/ireply').gives([myCityinfoReply]),
  getMyReserveList: post<Paging & { title?: string }>('/mobile/class_info/appointment_info').gives([myCityinfoReserve]),

  // ---- what readers do
  /** Likes it, or no longer. */
  submitLikeCityinfo: post<{ id: Id }>('/mobile/class_info/like'),
  /** Puts it among the favourites or takes it out, and says which. */
  exchangeCityinfoCollect: post<{ id: Id }>('/mobile/collect/class_collect').gives(''),
  getCityinfoCollect: post<Paging>('/mobile/collect/class_collect_lists').gives([cityinfoCollectRow]),
  submitReserveForm: post<{ id: Id; name: string; phone: string; reply_info: string }>(
    '/mobile/class_info/appointment',
  ),
  submitCommentForm: post<{ id: Id; reply_info: string }>('/mobile/class_info/reply'),
}
