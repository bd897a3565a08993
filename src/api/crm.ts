import { profile } from '@/domain/person'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'
import { footPrint } from './user'

/** A client of the staff. */
export const crmClient = {
  id: 0,
  ...profile,
  rating: 0,
  /** When they have joined. */
  created_time: 0,
  /** Empty where it is another's client. */
  tel: '',
  /** The last word about them, by whom, and when. */
  content: '',
  up_nickname: '',
  up_username: '',
  up_time: 0,
  /** For so many hours nobody has looked after them. */
  leisure_time: 0,
  /** Who has claimed them last, and when; when they were left to others; 0: never. */
  ly_nickname: '',
  ly_username: '',
  ly_time: 0,
  sf_time_end: 0,
  staff_time: 0,
}
const clients = { data: [crmClient] }

/** `username`: a part of the name or number. */
type Search = Paging & { username?: string }

export const getCrm = {
  getClientPublic: post<Search>('/mobile/staff/public_user').gives(clients),
  /** `staff_belong` 1: those with whom a deal was closed. */
  getClientMy: post<Search & { staff_belong?: 1 }>('/mobile/staff/user_lists').gives(clients),
  pullClient: post<{ id_str: Id }>('/mobile/staff/staff_add_user'),
  deleteClient: post<{ id: Id }>('/mobile/staff/del_user'),
  /** What was agreed with them. */
  getClientFollowList: post<Paging & { id: Id }>('/mobile/staff/users_order').gives({
    data: [{ id: 0, content: '', created_time: 0 }],
  }),
  editClientContent: post<{ id: Id; content: string }>('/mobile/staff/content'),
  /** What they have looked at; `created_time`: midnight of one day. */
  getClientFootRecord: post<Paging & { id?: Id; types?: string; created_time?: number }>(
    '/mobile/staff/footprint_lists',
  ).gives({ sum: 0, startDate: '', endDate: '', data: [footPrint] }),
  getClientFootType: post('/mobile/footprint/footprint_type').gives(['']),
}
