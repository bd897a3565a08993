import { paymentState } from './pay'
import { type Paging, post } from './request'

/** A friendship. `tid` names one of its sides, which has muted the other by `is_disturb_t`; the other by `is_disturb_u`. */
export const buddyRecord = {
  id: 0,
  im: '',
  avatar: '',
  username: '',
  nickname: '',
  remark: '',
  tid: 0,
  is_disturb_t: 0,
  is_disturb_u: 0,
}

/** A group chat of the user. */
export const groupRecord = { id: 0, im: '', title: '', avatar: '', remark: '', is_disturb: 0 }

/** Somebody wants to be friends. */
export const friendRequest = {
  id: 0,
  /** Who asked. */
  uid: 0,
  /** 0: not yet answered. */
  types: 0,
  /** The other side. */
  im: '',
  avatar: '',
  username: '',
  nickname: '',
}

export const getChat = {
  /** What was asked for in a chat, and what else is paid by its number. */
  checkPayment: post<{ oid: string }>('/mobile/pay_lists/success2').gives(paymentState),
  /** How the user's red packets and transfers stand. */
  getNowRedStatus: post('/mobile/transfer/lists_now').gives([{ oid: '', status: 0 }]),
  getBuddyList: post<Paging>('/mobile/im_buddy/lists').gives([buddyRecord]),
  getGroupList: post<Paging>('/mobile/im_team/my_lists').gives([groupRecord]),
  getFriendAddList: post<Paging>('/mobile/im_buddy/audit').gives([friendRequest]),
  /** Every setting of a category. */
  getConfigInfo: post<{ cate: string }>('/mobile/config/lists').gives([{ iden: '', value: '' }]),
}
