/** Words of the server by which the app decides something; other words are only shown. */
export const SAID = {
  needsPhone: '请先绑定手机号',
  needsReferrer: '需要推荐人才能下单',
  needsAddress: '收货地址不存在',
  outOfReach: '当前地址不支持服务',
  wrongPassword: '密码错误',
  offShelf: '商品已下架',
  gone: '内容不存在或已删除',
  collected: '收藏成功',
  followed: '关注成功',
  isMerchant: '已经是供应商无需再审核',
} as const
