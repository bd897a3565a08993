import { getQw } from '@/api/qw'
import { enter } from '~/accounts/accounts'
import { byAccount } from '~/accounts/members'
import { answers, refuse } from '~/core'
import { orderOf } from '~/orders/orders'
import { recordOf } from '~/orders/record'

/** In the sandbox the messenger's codes and ids are phone numbers. */
export default answers(getQw, {
  power_qw_login: ({ code }) => enter(byAccount(code) ?? refuse('授权码无效')),
  qw_pendant_order_info: ({ userId, id }, { me }) => {
    const order = orderOf(me, id, 'shop')
    return order.uid === byAccount(userId)?.id ? recordOf(order, me) : refuse('订单不存在')
  },
})
