import { getCrm } from '@/api/crm'
import { timeText } from '@/domain/time'
import { footprintKinds } from '~/accounts/footprints'
import { now } from '~/clock'
import { answers } from '~/core'
import { paged } from '~/rows'
import { claimCustomer, note } from '~/staff/customers'
import { stored } from '~/wire'
import { clientsIn, giveUp, MONTH, notesOn, stepsOf } from './clients'

const day = (time: number) => timeText(time, 'yyyy-mm-dd')

export default answers(getCrm, {
  getClientPublic: ({ username, ...page }, { me }) => ({ data: stored(paged(clientsIn(me, 'pool', username), page)) }),
  getClientMy: ({ username, staff_belong, ...page }, { me }) => ({
    data: stored(paged(clientsIn(me, staff_belong === '1' ? 'deals' : 'own', username), page)),
  }),
  pullClient: ({ id_str }, { me }) => claimCustomer(me, id_str),
  deleteClient: ({ id }, { me }) => giveUp(me, id),
  getClientFollowList: ({ id, ...page }, { me }) => ({ data: stored(paged(notesOn(me, id), page)) }),
  editClientContent: ({ id, content }, { me }) => void note(me, id, content),
  getClientFootRecord: ({ id, types, created_time, ...page }, { me }) => {
    const all = stepsOf(me, id, types, Number(created_time))
    return { sum: all.length, startDate: day(now() - MONTH), endDate: day(now()), data: stored(paged(all, page)) }
  },
  getClientFootType: () => footprintKinds,
})
