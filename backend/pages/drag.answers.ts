import { getDrag } from '@/api/drag'
import { answers } from '~/core'
import { stay, visit } from './browsing'

export default answers(getDrag, {
  submitProductDragAdd: ({ tshare }, { me }) => visit(me, tshare),
  submitProductDragKeep: ({ tshare }, { me }) => stay(me, { tshare }),
  submitNewsDragAdd: ({ tshare }, { me }) => visit(me, tshare),
  submitNewsDragKeep: ({ tshare }, { me }) => stay(me, { tshare }),
})
