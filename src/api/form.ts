import { byKey, type Id } from '@/domain/record'
import { type Paging, post } from './request'

/** One thing that a form asks for. */
export const formField = {
  /** The key under which the value travels. */
  iden: '',
  title: '',
  /** See `FIELD`. */
  types: 0,
  /** The options joined by "@"; of a region how many levels. */
  parameter: '',
  /** Stands in the empty field. */
  default: '',
  /** 1: it must be filled in. */
  is_verification: 0,
}

/** What the operator asks people, page by page. */
export const customForm = {
  id: 0,
  title: '',
  /** 0: fields to fill in; 1: a need that is told by choosing offers. */
  types: 0,
  piclink: '',
  field: [formField],
  /** Has to be agreed to, if it has an id. */
  protocol: { id: 0, title: '' },
  /** How it is passed on. */
  applets_title: '',
  applets_piclink: '',

  // ---- only where a need is told
  /** What speaks for the offer, joined by "@". */
  lable: '',
  /** The offers as JSON text, see `demandGroup`. */
  sel_str: '',
  btn_name: '',
  /** Markup. */
  content: '',
  staff_tel: '',
}
/** Offers of which one is taken. */
export const demandGroup = { title: '', data: [{ tit: '', desc: '' }] }

export const getForm = {
  getFormField: post<{ id: Id }>('/mobile/form/info').gives(customForm),
  /** Answers true when it has been taken down, else the order that has to be paid before. */
  addFormField: post<{ id: Id; [iden: string]: Id }>('/mobile/form/save').gives(undefined as true | Id | undefined),
  /** What the user has sent: by the keys of the fields, with `created_time`. */
  getFormFieldHistory: post<Paging & { id: Id }>('/mobile/form/lists').gives({
    field: [formField],
    data: [byKey('')],
  }),
}
