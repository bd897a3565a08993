import { getErrand } from '@/api/errand'
import { answers } from '~/core'
import { move, orderOf } from '~/orders/orders'

export default answers(getErrand, {
  cancelOrder: ({ id }, { me }) => {
    move(orderOf(me, id, 'buyer'), '已取消', me)
    return '取消成功'
  },
})
