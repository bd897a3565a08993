import { KIND } from './product'

/** What a product is called by its kind. In a file of its own: the app starts without it. */
export const KIND_NAMES: Record<number, string> = {
  [KIND.ordinary]: '普通商品',
  [KIND.member]: '会员商品',
  [KIND.points]: '积分兑换',
  [KIND.bargain]: '好友砍价',
  [KIND.group]: '拼团购物',
  [KIND.presale]: '预售模块',
  [KIND.flashSale]: '限时特惠',
  [KIND.queue]: '公排',
  [KIND.writeOff]: '线下核销',
  [KIND.booking]: '商品预约',
  [KIND.storeBooking]: '预约到店',
  [KIND.auction]: '竞拍商城',
  [KIND.groupPurchase]: '拼购商品',
  [KIND.hotel]: '酒店预订',
  33: '京东商品',
  [KIND.supplyChain]: '聚合供应链',
  [KIND.service]: '预约上门',
  43: '抖店订单',
  [KIND.team]: '接龙团',
  [KIND.secondHand]: '二手交易',
}
