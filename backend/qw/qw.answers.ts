import { getQw } from '@/api/qw'
import { enter } from '~/accounts/accounts'
import { byAccount } from '~/accounts/members'
import { productList } from '~/catalogue/product-list'
import { answers, refuse } from '~/core'
import { replay } from '~/live/rooms'
import { orderOf } from '~/orders/orders'
import { recordOf } from '~/orders/record'
import { stored } from '~/wire'

/** The platform no longer has it. */
const gone = () => refuse('该功能已停用')
const soon = () => refuse('暂未开放')

/** In the sandbox the messenger's codes and ids are phone numbers. */
export default answers(getQw, {
  power_qw_login: ({ code }) => enter(byAccount(code) ?? refuse('授权码无效')),
  getQwSdkSign: soon,
  getMediaInfo: soon,

  // ---- the side bar beside a chat

  qw_pendant_index: soon,
  qw_pendant_user: soon,
  coupon_qw_footprint: soon,
  qw_pendant_order: soon,
  qw_pendant_order_info: ({ userId, id }, { me }) => {
    const order = orderOf(me, id, 'shop')
    return order.uid === byAccount(userId)?.id ? recordOf(order, me) : refuse('订单不存在')
  },
  product_lists: (wanted, { user }) => productList(wanted, user),
  qw_pendant_packet: soon,
  qw_pendant_add_packet: soon,
  qw_pendant_radar: soon,
  qw_pendantradar_info: soon,
  qw_pendant_qw_fast_cate: soon,
  qw_pendant_qw_fast: soon,

  // ---- scripts

  chatSpeechCate: soon,
  chatSpeechList: soon,
  getSpeechCate: soon,
  getSpeechList: soon,
  getSpeechDetail: soon,

  // ---- knowledge

  getKnowledgeCate: soon,
  getKnowledgeList: soon,
  getKnowledgeDetail: soon,
  submitKnowledgeExamination: soon,

  // ---- posters, broadcasts, coupons that were sent

  mobile_qw_qr: soon,
  qw_live_index: soon,
  qw_live_lists: soon,
  qw_live_info: ({ id }, { me }) => stored(replay(me, id)),
  coupon_qw_receive: soon,
  coupon_qw_draw: soon,

  getInformationCate: gone,
  getInformationDetail: gone,
  getInformationList: gone,
  getPaperInfo: gone,
  getPaperList: gone,
  getPaperMy: gone,
  getPaperResult: gone,
  submitPaperInfo: gone,
})
