import { getErrand } from '@/api/errand'
import { answers } from '~/core'
import { move, orderOf } from '~/orders/moves'
import { priceOfPurchase, priceOfRun, sendForGoods, sendOff, wishes } from './errands'

/** Answered with the riders' own. */
const { confirmPickOrder, ...own } = getErrand

export default answers(own, {
  getOrderRunPrice: (form, { me }) => priceOfRun(me, form),
  getOrderBuyPrice: (form, { me }) => priceOfPurchase(me, form),
  submitRunOrder: (form, { me }) => sendOff(me, form),
  submitBuyOrder: (form, { me }) => sendForGoods(me, form),
  getBuyCate: () => wishes,
  cancelOrder({ id, cancel_remark }, { me }) {
    const order = orderOf(me, id, 'buyer')
    move(order, '已取消', me)
    order.more.admin_remark = cancel_remark
    return '取消成功'
  },
})
