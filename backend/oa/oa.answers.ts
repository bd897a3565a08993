import { getOa } from '@/api/oa'
import { answers } from '~/core'
import { paged } from '~/rows'
import { add, asCustomer, claim, customersIn, mark, overview, pin, release, SOURCES } from '~/staff/customers'
import { materials, publish } from '~/staff/materials'
import { ACCOUNTS } from '~/staff/orders'
import { stored } from '~/wire'

export default answers(getOa, {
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

  // ---- materials

  getMaterialLists: ({ title, ...page }) => stored(paged(materials(title), page)),
  getMaterialSaveadd: (form, { me }) => publish(me, form),
  getForward: () => '',

  // ---- contracts

  getCollectionLists: () => ACCOUNTS,
})
