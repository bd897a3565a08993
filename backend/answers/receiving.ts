import { getReceiving } from '@/api/receiving'
import { answers } from '../core'
import { memberById } from '../members'
import { paged } from '../rows'
import { around, kilometresTo, workers } from '../shops'

export default answers(getReceiving, {
  getReceivingRegionList: (place) => kilometresTo(around(place)[0]!, place) < 15 && 1,
  getReceivingMasterList: (page) =>
    paged(workers, page).map((worker) => ({ ...worker, sex: memberById(worker.uid)?.sex ?? 0 })),
})
