import { getMention } from '@/api/mention'
import { answers } from '~/core'
import { ordersFor } from '~/orders/lists'
import { move, orderOf } from '~/orders/moves'
import { recordOf } from '~/orders/record'
import { orderWith, redeem } from '~/orders/redeeming'
import { paged } from '~/rows'
import { applyForPoint, collectAt, drop, keep, ownPoint, pointsFor, savePoint } from './points'

export default answers(getMention, {
  // ---- those who run one
  getExtractApply: (_, { me }) => ({ info: ownPoint(me), extract_banner: 'apply/point.webp' }),
  getExtractApplySave: (form, { me }) => applyForPoint(me, form),
  getExtractEditSave: (form, { me }) => savePoint(me, form),
  getMentionLists: ({ status, ...page }, { me }) => paged(ordersFor(me, 'keeper', { status }), page),
  getExtractCompleteLifting: ({ id }, { me }) => move(orderOf(me, id, 'keeper'), '已完成', me),
  getWriteIndex: ({ write }, { me }) => recordOf(orderWith(me, write), me, write),
  getWriteConfirm: ({ id, write }, { me }) => redeem(me, id, write),

  // ---- shoppers
  getExtractLists: ({ is_collect, latitude, longitude, ...page }, { me }) =>
    paged(pointsFor(me, { latitude, longitude }, is_collect === '1'), page),
  selectExtract: ({ id }, { me }) => collectAt(me, id),
  submitCollectExtract: ({ id }, { me }) => keep(me, id),
  cancelCollectExtract: ({ id }, { me }) => drop(me, id),
})
