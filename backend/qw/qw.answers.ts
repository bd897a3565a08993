import { randomUUID } from 'node:crypto'
import { getQw, type Shared } from '@/api/qw'
import { enter } from '~/accounts/accounts'
import { byAccount } from '~/accounts/members'
import { productList } from '~/catalogue/product-list'
import { answers, type Call, gone, refuse, type Sent } from '~/core'
import office from '~/data/office.json'
import { replay } from '~/live/rooms'
import { orderOf } from '~/orders/moves'
import { recordOf } from '~/orders/record'
import { contactFor, linkOf } from '~/owners/contact-pages'
import { applyAsOwner, termsFor } from '~/owners/owners'
import { paged } from '~/rows'
import { actAs } from '~/staff/roles'
import { stored } from '~/wire'
import { contactOf, contactRecord, ordersOf, radar, stepsOf, tabsFor, visitsOf } from './contacts'
import { claimCoupon, couponFor, couponsFor, giveCoupon } from './coupons'
import { examine, knowledgeFor, knowledgeOf, knowledgeShelves } from './knowledge'
import { livePage, pastLives } from './live'
import { callScriptOf, callScripts, callShelves, mediaIdOf, quickScripts, quickShelves } from './scripts'

/** Two operations share its path. */
const contact = ({ id = '', tshare = '' }: Partial<Sent<Shared>>, { me, origin }: Call) =>
  stored(contactFor(me, { id, tshare }, origin))

/** In the sandbox the messenger's codes and ids are phone numbers. */
export default answers(getQw, {
  power_qw_login: ({ code }) => enter(byAccount(code) ?? refuse('授权码无效')),
  getQwSdkSign: (_, { me }) => {
    actAs(me, '0')
    return { appId: 'demo', AgentId: '1000002', jsapi_ticket: randomUUID(), jsapi_ticket2: randomUUID() }
  },
  getMediaInfo: ({ val }, { me }) => mediaIdOf(me, val),

  // ---- the side bar beside a chat

  qw_pendant_index: ({ userId }, { me }) => tabsFor(me, userId),
  qw_pendant_user: ({ userId }, { me }) => stored(contactRecord(me, userId)),
  coupon_qw_footprint: ({ userId, oid, ...page }, { me }) => stored(paged(stepsOf(me, userId, oid), page)),
  qw_pendant_order: ({ userId, oid, ...page }, { me }) => stored(paged(ordersOf(me, userId, oid), page)),
  qw_pendant_order_info: ({ userId, id }, { me }) => recordOf(orderOf(contactOf(me, userId), id, 'buyer'), me),
  product_lists: (wanted, { user }) => productList(wanted, user),
  qw_pendant_packet: ({ userId }, { me }) => stored(couponsFor(me, userId)),
  qw_pendant_add_packet: (wanted, { me }) => giveCoupon(me, wanted),
  qw_pendant_radar: ({ id, ...page }, { me }) => stored(paged(radar(me, id), page)),
  qw_pendantradar_info: ({ id, ...page }, { me }) => stored(paged(visitsOf(me, id), page)),
  qw_pendant_qw_fast_cate: (_, { me }) => actAs(me, '0') && quickShelves.map(({ id, title }) => ({ id, title })),
  qw_pendant_qw_fast: ({ cid, title, ...page }, { me }) =>
    stored(paged(quickScripts(me, { cid, title, types: '' }), page)),

  // ---- scripts

  chatSpeechCate: (_, { me }) => actAs(me, '0') && quickShelves,
  chatSpeechList: ({ cid, title, types, ...page }, { me }) =>
    stored(paged(quickScripts(me, { cid, title, types }), page)),
  getSpeechCate: ({ parent_id }, { me }) => actAs(me, '0') && callShelves(parent_id),
  getSpeechList: ({ title, cid, ...page }, { me }) => stored(paged(callScripts(me, { cid, title }), page)),
  getSpeechDetail: ({ id }, { me }) => stored(callScriptOf(me, id)),

  // ---- knowledge

  getKnowledgeCate: ({ parent_id }, { me }) => actAs(me, '0') && knowledgeShelves(parent_id),
  getKnowledgeList: ({ title, cid, ...page }, { me }) => stored(paged(knowledgeFor(me, { cid, title }), page)),
  getKnowledgeDetail: ({ id }, { me }) => stored(knowledgeOf(me, id)),
  submitKnowledgeExamination: (sheet, { me }) => examine(me, sheet),

  // ---- posters, broadcasts, coupons that were sent

  mobile_qw_qr: (_, { me, origin }) => ({
    url: `${origin}/pages/qw/share/share?tshare=${encodeURIComponent(me.username)}`,
    lists: office.posters,
  }),
  qw_live_index: (_, { me }) => stored(livePage(me)),
  qw_live_lists: (page) => stored(paged(pastLives(), page)),
  qw_live_info: ({ id }, { me }) => stored(replay(me, id)),
  coupon_qw_receive: ({ id }, { me }) => stored(couponFor(me, id)),
  coupon_qw_draw: ({ id }, { me }) => claimCoupon(me, id),

  getPrintInfo: contact,
  getSaleInfo: contact,
  qw_distribute: ({ id }, { origin }) => linkOf(id, origin),
  submitPrintPosition: () => '',
  shopkeeper_apply_index: (_, { me }) => stored(termsFor(me)),
  shopkeeper_apply: (_, { me }) => applyAsOwner(me),

  getInformationCate: gone,
  getInformationDetail: gone,
  getInformationList: gone,
  getPaperInfo: gone,
  getPaperList: gone,
  getPaperMy: gone,
  getPaperResult: gone,
  submitPaperInfo: gone,
})
