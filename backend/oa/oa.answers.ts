import { getOa } from '@/api/oa'
import { answers } from '~/core'
import { paged } from '~/rows'
import { add, asCustomer, claimCustomer, customersIn, mark, overview, pin, release, SOURCES } from '~/staff/customers'
import { ACCOUNTS } from '~/staff/orders'
import { actAs, recordsFor } from '~/staff/roles'
import { stored } from '~/wire'
import { punch, recordOf, recordsOf, request, requestsOf, todayFor } from './attendance'
import { follow, tagged } from './clients'
import { contractsOf, draftOf, fieldsOf, templates, wholeOf } from './contracts'
import { discard, draw } from './drafting'
import { dailies, expenses, fileDaily, fileExpense, inMonth } from './filed'
import { materials, publish } from './materials'
import { sign } from './signing'
import { forward } from './tasks'

export default answers(getOa, {
  // ---- attendance

  getAttendanceIndex: (_, { me }) => stored(todayFor(me)),
  getPunch: (wifi, { me }) => punch(me, wifi),
  getAttendanceLists: ({ time, ...page }, { me }) => stored(paged(recordsOf(me, time), page)),
  getAttendanceInfo: ({ id }, { me }) => stored(recordOf(me, id)),

  // ---- requests, dailies, expenses

  getApproveSave: (form, { me }) => request(me, form),
  getApproveLists: ({ time, staff, type, ...page }, { me }) =>
    stored(paged(requestsOf(recordsFor(me, staff), time, type), page)),
  getDailySave: (form, { me }) => fileDaily(me, form),
  getDailyLists: ({ time, staff, ...page }, { me }) =>
    stored(paged(inMonth(dailies, recordsFor(me, staff), time), page)),
  getReimburseSave: (form, { me }) => fileExpense(me, form),
  getReimburseLists: ({ time, staff, ...page }, { me }) =>
    stored(paged(inMonth(expenses, recordsFor(me, staff), time), page)),

  // ---- customers

  getMyCustomIndex: ({ types }, { me }) => stored(types === '1' ? actAs(me) && SOURCES : overview(me)),
  getMyCustom: (form, { me }) => stored(paged(customersIn(me, form), form)),
  getAddCustom: (form, { me }) => {
    const { client, isNew } = add(me, form)
    return isNew ? client.uid : stored(asCustomer(me, client))
  },
  getReceiveMycustom: ({ id }, { me }) => claimCustomer(me, id),
  getReleaseMycustom: ({ id }, { me }) => release(me, id),
  getSignSave: ({ id }, { me }) => mark(me, id),
  getTopSave: ({ id }, { me }) => pin(me, id),

  getClueLists: ({ id }, { me }) => stored(tagged(me, id)),
  getStaffRecord: (form, { me }) => follow(me, form),

  // ---- materials

  getMaterialLists: ({ title, ...page }) => stored(paged(materials(title), page)),
  getMaterialSaveadd: (form, { me }) => publish(me, form),
  getForward: (_, { user }) => user && forward(user),

  // ---- contracts

  getCollectionLists: (_, { me }) => actAs(me) && ACCOUNTS,
  getContractLists: ({ title, is_check, ...page }, { me }) => stored(paged(contractsOf(me, { title, is_check }), page)),
  getContractDel: ({ id }, { me }) => discard(me, id),
  getContractInfo: ({ id }, { me }) => stored(draftOf(me, id)),
  getContractTemplat: (_, { me }) => actAs(me, '0') && templates,
  getContractCustomt: ({ id }, { me }) => actAs(me, '0') && fieldsOf(id),
  getContractSave: (form, { me }) => draw(me, form),
  getContractEdit: ({ id }, { me }) => stored(wholeOf(me, id)),
  getContractSaveedit: ({ id, piclink }, { me }) => sign(me, id, piclink),
})
