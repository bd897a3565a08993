import { getShareholder } from '@/api/shareholder'
import { categories } from '~/catalogue/categories'
import { answers, refuse } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { applicationOf, apply } from './applications'
import { couponsOf, give } from './coupons'
import { directCustomers, ranking, reportOf, summaryOf, walletOf } from './money'
import { previewOrder, saveOrder } from './sales'
import { cardOf, colleagues, personnelIn, personnelOf, recommend } from './team'

/** Services have no category of their own above them here; who asks for it gets those on top. */
const SERVICES = '10'

const soon = () => refuse('暂未开放')

export default answers(getShareholder, {
  getCateList: ({ id }) =>
    categories
      .filter((category) => (id === SERVICES ? !category.pid && category.is_server : category.pid === Number(id ?? 0)))
      .map(({ id, title, piclink }) => ({ id, title, piclink, piclinks: '' })),

  // ---- sales at the till

  findUserByTel: soon,
  regByTel: soon,
  staffScanShop: soon,
  staffRechargeIndex: soon,
  staffRechargeAdd: soon,
  staffRechargeOrder: soon,
  staffSaveOrder: soon,
  confirmOrderInfo: previewOrder,
  saveOrderInfo: saveOrder,
  getReturnRecharge: soon,

  // ---- the store's shelf

  staffProList: soon,
  shProList: soon,
  staffStockApply: soon,
  shStockApply: soon,
  getStaffRefundApply: soon,
  getShRefundApply: soon,
  getStockApplyLists: soon,
  getStockApplyDel: soon,
  getStaffRefundApplySave: soon,
  getStockApplyAdd: soon,

  // ---- orders that somebody has sold

  getStaffOrder: soon,
  getLiftingConfirm: soon,
  getStaffContractCheck: soon,
  staffOrderReturn: soon,

  // ---- figures and money

  getShareholderIndex: (_, { me }) => stored(summaryOf(me)),
  getStaffWages: ({ time }, { me }) => stored(walletOf(me, 'staff', Number(time))),
  getshareholderWallet: ({ time }, { me }) => stored(walletOf(me, 'shareholder', Number(time))),
  getShReport: ({ time_type }, { me }) => stored(reportOf(me, time_type)),
  getShPhb: (page, { me }) => stored(paged(ranking(me), page)),

  // ---- customers

  getShUserLevel: (_, { me }) => stored(directCustomers(me)),
  getCustomInfo: soon,
  getCustomList: soon,

  // ---- people

  getStaffLists: ({ title, ...page }, { me }) => stored(paged(colleagues(me, title), page)),
  getPersonnelLists: ({ lingyu, ...page }) => stored(paged(personnelIn(lingyu), page)),
  getPersonnelEdit: ({ id }) => stored(personnelOf(id)),
  getBusinessCard: ({ id }, { user }) => stored(cardOf(id, user)),
  getBusinessPro: ({ json_str }, { me }) => recommend(me, json_str),

  // ---- coupons to give away

  getStaffEquityCoupon: (_, { me }) => stored(couponsOf(me)),
  getShSendCoupon: ({ id, username }, { me }) => give(me, id, username),

  // ---- becoming a shareholder

  shApplyIndex: (_, { me }) => stored(applicationOf(me)),
  shApplySave: (form, { me }) => apply(me, form),
})
