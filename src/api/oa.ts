import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { byKey, type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

// ---- attendance

/** A time of the day at which one clocks. `is_punch` 1: that is settled, as `status` says: 正常, 旷工, 请假, 外出 or other words. */
export const clockSlot = { title: '', time: '', is_punch: 0, status: '', punch_id: 0 }
/** What earns work points: `ywc` of `today_goal` are done today. */
export const workTask = { iden: '', title: '', ywc: 0, today_goal: 0, reward: 0 }
export const attendanceDay = {
  today: 0,
  /** Empty: nothing to do today. */
  clock: [clockSlot],
  /** Which of them it is the time for; -1: none yet. */
  index: 0,
  /** How often one may still ask to have a missed time put right, 0 unless the current one can be; how often one has. */
  repair_num: 0,
  repair: 0,
  /** Work points: earned, and to be earned. */
  sum_oa: 0,
  task_oa_num: 0,
  task: [workTask],
}
/** One such time of one day (`times`). `repair_num` above 0: whoever has missed it may still ask to have it put right. */
export const attendanceRecord = {
  id: 0,
  times: 0,
  slot_time: '',
  types: '',
  /** 0: not at all. */
  punch_time: 0,
  status: '',
  repair_num: 0,
}

// ---- requests, dailies, expenses

/** Who has filed something, and what the platform says: 0 nothing yet, 1 yes, 2 no. */
const filed = { id: 0, created_time: 0, name: '', is_check: 0, check_time: 0 }

/**
 * What is asked for: leave (请假) or work elsewhere (外出) on the day `begin_time`, in a part of it (`end_time`: 1 morning, 2
 * afternoon, 3 all of it), so many hours (`begin_time`) of overtime (加班), or that one was there (补卡) at `punch_id`.
 */
export const attendanceRequest = { types: '', content: '', begin_time: '', end_time: 0, punch_id: 0 }
export const attendanceRequestRow = { ...filed, ...attendanceRequest, /** The time that was missed. */ punch_cn: '' }

/** `types`: 正常, or 补发 for a day that is over (`reissue_time`). */
export const dailyRow = {
  id: 0,
  created_time: 0,
  name: '',
  types: '',
  reissue_time: 0,
  /** What was done, and what comes next. */
  content1: '',
  content2: '',
}
export const expense = { cate: '', money: '' as Yuan, content: '', /** The voucher. */ piclink: '' }
export const expenseRow = { ...filed, ...expense }

/** `time`: any moment of the month; `staff`: somebody whom the user manages. */
type OfMonth = Paging & { time: number; staff?: Id }

// ---- customers

/** Tags by what they are about. */
const tags = { title: '', data: [{ title: '' }] }
/** How many customers nobody follows (1), one follows (2), has closed a deal with (3) and has marked (4). */
export const customOverview = { sum_1: 0, sum_2: 0, sum_3: 0, sum_4: 0, clue: [tags] }
/** Where customers come from. */
export const customSource = { title: '' }

/** A customer as staff follow one. Flags are 1 or 0. */
export const oaCustomer = {
  /** The member's. */
  id: 0,
  ...profile,
  /** Empty where it is another's customer. */
  tel: '',
  clue_source: '',
  login_time: 0,
  /** Who follows them; 0: nobody. */
  operator_id: 0,
  operator_name: '',
  /** 1: the deal is closed, then and for this much. */
  operator_types: 0,
  operator_deal: 0,
  deal_money: '' as Yuan,
  /** Marked, and pinned to the top. */
  is_sign: 0,
  is_top: 0,
  /** Tags, joined by "@". */
  quick_label: '',
  /** The last follow-up, and who has written it. */
  record: maybe({ id: 0, name: '', record: '' }),
}
/** The same with the tags that can be chosen. */
export const taggedCustomer = { ...oaCustomer, clue: [tags] }

// ---- materials

/** A post to promote a product with. */
export const marketingPost = {
  id: 0,
  ...profile,
  tel: '',
  created_time: 0,
  update_time: 0,
  content: '',
  /** Pictures, joined by "@". */
  piclink: '',
  /** 0: it is about no product. */
  pid: 0,
  product: maybe({ piclink: '', title: '', price: '' as Yuan, market_price: '' as Yuan }),
}

// ---- contracts

/** What a template asks for beyond the terms; its value is sent and kept under `iden`. */
export const contractField = { name: '', desc: '', iden: '' }

/** What can be filled in. */
export const contractTerms = {
  /** The template. */
  contract_id: 0,
  contract_tit: '',
  /** Years from the signature on; 100: without an end. */
  term: 0,
  /** Working days. */
  deliver_time: '',
  /** The customer's account. */
  uid: 0,
  username: '',
  u_tel: '',
  name: '',
  company_name: '',
  /** It gets the code for signing. */
  company_tel: '',
  company_address: '',
  /** How many instalments there are, from "一期" to "四期", and how much each is. */
  pay_types: '',
  phase_1: '' as Yuan,
  phase_2: '' as Yuan,
  phase_3: '' as Yuan,
  phase_4: '' as Yuan,
  money: '' as Yuan,
  remark: '',
}
export const contractRow = {
  ...contractTerms,
  id: 0,
  /** Who has drawn it up. */
  staff_id: 0,
  /** 0 under review, 1 to be signed, 2 signed. */
  is_check: 0,
  /** Why the platform has refused it; until it is sent in again it stays at 0. */
  admin_remark: '',
  avatar: '',
  tel: '',
  created_time: 0,
}
/** For whoever changes it: products as JSON, and the values that the template asks for under their `iden`. */
export const contractDraft = { ...contractRow, product: '' }

const contractProduct = { piclink: '', title: '', sku_cn: '', price: '' as Yuan, number: 0 }
/** `types` 0: a bank account; above 0: a code to scan (`piclink`), called `title`. */
const collectionAccount = { types: 0, account_num: '', account_name: '', account_bank: '', title: '', piclink: '' }
export const contractInfo = {
  ...contractRow,
  /** Who sells. */
  template: {
    logo: '',
    title: '',
    company_name: '',
    company_address: '',
    company_tel: '',
    official_seal: '',
  },
  custom: [contractField],
  field: byKey(''),
  product: [contractProduct],
  /** What signing it has ordered; 0: nothing yet, -1: that was refunded. */
  oid: 0,
  order: maybe({ status: '', return_order: '' as Yuan, contract_time1: 0, pay_time: 0 }),
  /** Who has read it. */
  footprint: [{ avatar: '', sex: 0, nickname: '', username: '', created_time: 0 }],

  // ---- the paper: its pages in markup, what was bought, where to pay, when it was signed
  proper: [{ content: '' }],
  product_ar: [contractProduct],
  collection: [collectionAccount],
  deal_time: 0,
  /** The signed pages, as a JSON list of pictures; empty before. */
  piclink: '',
}

export const getOa = {
  // ---- attendance

  getAttendanceIndex: post('/mobile/oa/attendance_index').gives(attendanceDay),
  /** Clocks in or out, on the Wi-Fi of this name and address. */
  getPunch: post<{ wifi: string; bssid: string }>('/mobile/oa/punch'),
  getAttendanceLists: post<Paging & { time: number }>('/mobile/oa/attendance_lists').gives([attendanceRecord]),
  getAttendanceInfo: post<{ id: Id }>('/mobile/oa/attendance_info').gives(attendanceRecord),

  // ---- requests, dailies, expenses

  getApproveSave: post<{ types: string; content: string; begin_time?: Id; end_time?: Id; punch_id?: Id }>(
    '/mobile/oa/approve_save',
  ),
  getApproveLists: post<OfMonth & { type?: string }>('/mobile/oa/approve_lists').gives([attendanceRequestRow]),
  getDailySave: post<{ types: string; reissue_time?: number; content1: string; content2: string }>(
    '/mobile/oa/daily_save',
  ),
  getDailyLists: post<OfMonth>('/mobile/oa/daily_lists').gives([dailyRow]),
  getReimburseSave: post<{ cate?: string; money: string; content: string; piclink: string }>(
    '/mobile/oa/reimburse_save',
  ),
  getReimburseLists: post<OfMonth>('/mobile/oa/reimburse_lists').gives([expenseRow]),

  // ---- customers; `id` is the member's

  /** `.gives(customOverview)`; with `types` 1 the sources that can be chosen: `.gives([customSource])`. */
  getMyCustomIndex: post<{ types?: 1 }>('/mobile/oa/mycustom_index'),
  /**
   * Those whom nobody follows (`types` 0), one follows (1), has closed a deal with (2) or has marked (3). `clue`: tags,
   * each followed by "@". `is_record`: with follow-ups (1), without (2), here lately (3).
   */
  getMyCustom: post<
    Paging & { types: Id; title?: string; order_by?: 'time_desc' | ''; clue?: string; is_record?: 1 | 2 | 3 }
  >('/mobile/oa/mycustom').gives([oaCustomer]),
  /** Gives the id of a new customer, or the one who is known already: `.gives(oaCustomer)`. */
  getAddCustom: post<{ nickname: string; tel: string; clue_source: string }>('/mobile/oa/addcustom'),
  /** Begins to follow somebody, and leaves them to others. */
  getReceiveMycustom: post<{ id: Id }>('/mobile/oa/receive_mycustom'),
  getReleaseMycustom: post<{ id: Id }>('/mobile/oa/release_mycustom'),
  /** Marks somebody or takes the mark away, and says which. */
  getSignSave: post<{ id: Id }>('/mobile/oa/save_sign').gives(0),
  getTopSave: post<{ id: Id }>('/mobile/oa/save_top'),
  getClueLists: post<{ id: Id }>('/mobile/oa/clue_lists').gives(taggedCustomer),
  /** What was agreed with the customer `uid`, and all tags from now on, joined by "@". */
  getStaffRecord: post<{ uid: Id; record: string; quick_label: string }>('/mobile/oa/staff_record'),

  // ---- materials

  /** `title`: a part of the product's. */
  getMaterialLists: post<Paging & { title?: string }>('/mobile/oa/material_lists').gives([marketingPost]),
  /** `piclink`: pictures joined by "@". */
  getMaterialSaveadd: post<{ content: string; piclink: string; pid: Id }>('/mobile/oa/material'),
  /** Something of the office was passed on. */
  getForward: post('/mobile/oa/forward'),

  // ---- contracts

  /** Accounts to which an instalment can be paid. */
  getCollectionLists: post('/mobile/oa/collection_lists').gives([{ title: '' }]),
  /** `title`: words from it. */
  getContractLists: post<Paging & { title?: string; is_check?: Id }>('/mobile/oa/contract_lists').gives([contractRow]),
  getContractDel: post<{ id: Id }>('/mobile/oa/contract_del'),
  getContractInfo: post<{ id: Id }>('/mobile/oa/contract_info').gives(contractDraft),
  getContractTemplat: post('/mobile/oa/contract_template').gives([{ id: 0, text: '' }]),
  /** `id`: the template. */
  getContractCustomt: post<{ id: Id }>('/mobile/oa/contract_custom').gives([contractField]),
  /** The terms with what the template asks for; a new one with its products as JSON in `json_str`. */
  getContractSave: post<Partial<typeof contractTerms> & { id?: Id; json_str?: string }>('/mobile/oa/contract_save'),
  /** `is_contract` 1: with the paper. */
  getContractEdit: post<{ id: Id; is_contract?: 1 }>('/mobile/oa/contract_edit').gives(contractInfo),
  /** The signed pages, as a JSON list of pictures; answers the order. */
  getContractSaveedit: post<{ id: Id; piclink: string }>('/mobile/oa/contract_saveedit').gives(0),
}
