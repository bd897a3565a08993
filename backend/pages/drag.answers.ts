import { getDrag } from '@/api/drag'
import { answers } from '~/core'
import { hitsOf, stay, visit } from './browsing'
import { trafficOf, weekOf } from './traffic'

export default answers(getDrag, {
  submitProductDragAdd: ({ tshare }, { me }) => visit(me, tshare),
  submitProductDragKeep: ({ tshare }, { me }) => stay(me, { tshare }),
  submitNewsDragAdd: ({ tshare }, { me }) => visit(me, tshare),
  submitNewsDragKeep: ({ tshare }, { me }) => stay(me, { tshare }),
  getDragSupplierInfo: (_, { me }) => trafficOf(hitsOf(me)),
  getDragSupplierLine: (_, { me }) => weekOf(hitsOf(me)),
})
