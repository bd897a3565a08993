import { getCrm } from '@/api/crm'
import { footprintKinds } from '~/accounts/footprints'
import { answers, refuse } from '~/core'

const soon = () => refuse('暂未开放')

export default answers(getCrm, {
  getClientPublic: soon,
  getClientMy: soon,
  pullClient: soon,
  deleteClient: soon,
  getClientFollowList: soon,
  editClientContent: soon,
  getClientFootRecord: soon,
  getClientFootType: () => footprintKinds,
})
