import { getShareholder } from '@/api/shareholder'
import { answers, refuse } from '~/core'

export default answers(getShareholder, {
  // nobody has recharged anything for a customer here, see `getRechargeLists`
  getReturnRecharge: () => refuse('充值记录不存在'),
})
