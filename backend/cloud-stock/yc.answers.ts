import { getYc } from '@/api/yc'
import { answers } from '~/core'
import { paged } from '~/rows'
import { exchange, sendOut, stockOf } from './cloud'
import './past'
import { offered } from './restocking'
import { ordersOf, takeStep } from './stock-orders'
import { certificateOf, marketOf, spendersOf } from './team'

export default answers(getYc, {
  getYcLists: (_, { me }) => offered(me),
  getMyYc: (_, { me }) => stockOf(me),
  subLifting: ({ id_str, ...to }, { me }) => sendOut(me, id_str, to),
  subExchange: ({ product_str, id_str }, { me }) => exchange(me, product_str, id_str),

  getYcOrderList: (form, { me }) => paged(ordersOf(me, form), form),
  ocConfirmOrder: ({ id }, { me }) => takeStep(me, id, 'confirm'),
  orderPayment: ({ id }, { me }) => takeStep(me, id, 'pay'),
  orderCollection: ({ id }, { me }) => takeStep(me, id, 'collect'),
  orderCancel: ({ id }, { me }) => takeStep(me, id, 'cancel'),
  representation: ({ id, remark }, { me }) => takeStep(me, id, 'appeal', remark),
  cancelRepresentation: ({ id }, { me }) => takeStep(me, id, 'withdraw'),

  getYcZhiTuiRen: ({ username }, { me }) => spendersOf(me, username),
  getMarket: (_, { me }) => marketOf(me),
  getAuthorization: (_, { me, origin }) => certificateOf(me, origin),
})
