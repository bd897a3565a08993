import { getOa } from '@/api/oa'
import { answers, refuse } from '~/core'
import { paged } from '~/rows'
import { add, asCustomer, claim, customersIn, mark, overview, pin, release, SOURCES } from '~/staff/customers'
import { materials, publish } from '~/staff/materials'
import { ACCOUNTS } from '~/staff/orders'
import { stored } from '~/wire'
import { follow, tagged } from './clients'
import { contractsOf, draftOf, fieldsOf, templates, wholeOf } from './contracts'

const soon = () => refuse('暂未开放')

export default answers(getOa, {
  // ---- attendance

  getAttendanceIndex: soon,
  getPunch: soon,
  getAttendanceLists: soon,
  getAttendanceInfo: soon,

  // ---- requests, dailies, expenses

  getApproveSave: soon,
  getApproveLists: soon,
  getDailySave: soon,
  getDailyLists: soon,
  getReimburseSave: soon,
  getReimburseLists: soon,

  // ---- customers

  getMyCustomIndex: ({ types }, { me }) => stored(types === '1' ? SOURCES : overview(me)),
  getMyCustom: (form, { me }) => stored(paged(customersIn(me, form), form)),
  getAddCustom: (form, { me }) => {
    const { client, isNew } = add(me, form)
    return isNew ? client.uid : stored(asCustomer(me, client))
  },
  getReceiveMycustom: ({ id }, { me }) => claim(me, id),
  getReleaseMycustom: ({ id }, { me }) => release(me, id),
  getSignSave: ({ id }, { me }) => mark(me, id),
  getTopSave: ({ id }, { me }) => pin(me, id),

  getClueLists: ({ id }, { me }) => stored(tagged(me, id)),
  getStaffRecord: (form, { me }) => follow(me, form),

  // ---- materials

  getMaterialLists: ({ title, ...page }) => stored(paged(materials(title), page)),
  getMaterialSaveadd: (form, { me }) => publish(me, form),
  getForward: () => '',

  // ---- contracts

  getCollectionLists: () => ACCOUNTS,
  getContractLists: ({ title, is_check, ...page }, { me }) => stored(paged(contractsOf(me, { title, is_check }), page)),
  getContractDel: soon,
  getContractInfo: ({ id }, { me }) => stored(draftOf(me, id)),
  getContractTemplat: () => templates,
  getContractCustomt: ({ id }) => fieldsOf(id),
  getContractSave: soon,
  getContractEdit: ({ id }, { me }) => stored(wholeOf(me, id)),
  getContractSaveedit: soon,
})
