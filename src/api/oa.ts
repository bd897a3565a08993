import type { Yuan } from '@/domain/money'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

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
  avatar: '',
  nickname: '',
  username: '',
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

// ---- materials

/** A post to promote a product with. */
export const marketingPost = {
  id: 0,
  avatar: '',
  nickname: '',
  username: '',
  tel: '',
  created_time: 0,
  content: '',
  /** Pictures, joined by "@". */
  piclink: '',
  /** 0: it is about no product. */
  pid: 0,
  product: maybe({ piclink: '', title: '', price: '' as Yuan, market_price: '' as Yuan }),
}

export const getOa = {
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
}
