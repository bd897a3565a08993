/** The stages of goods, as their buyers and those through whom they were bought see them. */
export const TABS = [
  { name: '全部', value: '' },
  { name: '待付款', value: '未支付' },
  { name: '待发货', value: '已支付' },
  { name: '待收货', value: '已发货' },
  { name: '待评价', value: '待评价' },
  { name: '退货/售后', value: '已退单' },
]
