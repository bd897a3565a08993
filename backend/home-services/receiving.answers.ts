import { getReceiving } from '@/api/receiving'
import { memberById } from '~/accounts/members'
import { answers } from '~/core'
import { around, kilometresTo, workers } from '~/merchant/shops'
import { move, orderOf } from '~/orders/orders'
import { paged } from '~/rows'
import { addTime, extendable, workersFor } from './extra-hours'
import { begin, finish } from './work'

export default answers(getReceiving, {
  getReceivingRegionList: (place) => kilometresTo(around(place)[0]!, place) < 15 && 1,
  getReceivingMasterList: (page) =>
    paged(workers, page).map((worker) => ({ ...worker, sex: memberById(worker.uid)?.sex ?? 0 })),
  clickReceivingSnatchOrder: ({ id }, { me }) => move(orderOf(me, id, 'worker'), '已接单', me),
  startServiceReceivingOrder: ({ id, receiving_open_piclink }, { me }) => begin(me, id, receiving_open_piclink),
  completeServiceReceivingOrder: ({ id, receiving_code, receiving_complete_piclink }, { me }) =>
    finish(me, id, receiving_code, receiving_complete_piclink),
  receiving_complete_order_jz: ({ id }, { me }) => move(orderOf(me, id, 'helper'), '已完成', me),
  receiving_clock_pro: () => extendable,
  receiving_clock_confirm: (form) => workersFor(form.id, form),
  receiving_clock_order: (form, { me }) => addTime(me, form),
})
