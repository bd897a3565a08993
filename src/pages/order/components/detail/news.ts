import { type OrderInfo, type Way, wayOf } from '@/domain/order'
import { KIND } from '@/domain/product'

/** What is said of an order on its way, by how it reaches the buyer. */
const ON_THE_WAY: Record<Way, [title: string, note: string]> = {
  post: ['包裹正在路上', ''],
  rider: ['骑手正在配送', '请保持电话畅通'],
  shop: ['商家正在配送', '请保持电话畅通'],
  counter: ['餐品已备好', '请凭取餐码到店领取'],
  point: ['已送达自提点', '请凭核销码领取'],
  hand: ['等待当面交付', ''],
}
const UNPAID = ['未支付', '已付一期款', '已付二期款', '已付三期款']

/** What comes next for the buyer, if anything; `due`: it has to be paid. */
export function newsOf(order: OrderInfo): { title: string; note: string; due?: boolean } | undefined {
  const { types, status, pay, mail_courier, mail_oid, kd_ar } = order
  if (types === KIND.auction && status === '未支付') return undefined
  if (status === '未支付' && pay) return { title: '付款凭证审核中', note: '审核通过后，订单自动生效' }
  if (UNPAID.includes(status))
    return { title: status === '未支付' ? '等待付款' : '等待支付下一期款', note: '', due: true }
  if (status !== '已发货') return undefined
  if (types === KIND.storeBooking) return { title: '预约已确认', note: '请按预约时间到店' }
  const way = wayOf(order)
  const [title, note] = ON_THE_WAY[way]
  if (way !== 'post') return { title, note }
  if (kd_ar.length) return { title, note: `共${kd_ar.length}个包裹` }
  return { title, note: [mail_courier, mail_oid].filter(Boolean).join('：') }
}
