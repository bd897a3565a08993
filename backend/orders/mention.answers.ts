import { getMention } from '@/api/mention'
import { answers } from '~/core'
import { paged } from '~/rows'
import { ordersFor } from './lists'
import { move, orderOf } from './orders'
import { recordOf } from './record'
import { orderWith, redeem } from './redeeming'

export default answers(getMention, {
  getMentionLists: ({ status, ...page }, { me }) => paged(ordersFor(me, 'keeper', { status }), page),
  getExtractCompleteLifting: ({ id }, { me }) => move(orderOf(me, id, 'keeper'), '已完成', me),
  getWriteIndex: ({ write }, { me }) => recordOf(orderWith(me, write), me, write),
  getWriteConfirm: ({ id, write }, { me }) => redeem(me, id, write),
})
