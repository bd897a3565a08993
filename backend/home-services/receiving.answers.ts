import { getReceiving } from '@/api/receiving'
import { memberById } from '~/accounts/members'
import { answers } from '~/core'
import { around, kilometresTo, workers } from '~/merchant/shops'
import { paged } from '~/rows'
import { addTime, extendable, workersFor } from './extra-hours'

export default answers(getReceiving, {
  getReceivingRegionList: (place) => kilometresTo(around(place)[0]!, place) < 15 && 1,
  getReceivingMasterList: (page) =>
    paged(workers, page).map((worker) => ({ ...worker, sex: memberById(worker.uid)?.sex ?? 0 })),
  receiving_clock_pro: () => extendable,
  receiving_clock_confirm: (form) => workersFor(form.id, form),
  receiving_clock_order: (form, { me }) => addTime(me, form),
})
