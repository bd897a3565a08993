import { expect, test } from 'vitest'
import { userInfo } from '@/api/user'
import { shaped } from '@/domain/record'
import { balancesOf, cardsOf, levelOf, readLayout, referrerOf } from './cards'
import type { Now } from './entries'

const ON = { shbxt: 1, gbfx: 1, qsps: 1, jdfw: 1, xxmk: 1, zbcj: 1, esjysc: 1, zpxt: 1, wcrm: 1, ycxt: 1 }
const me = (fields: object) => shaped(fields, userInfo)
const now = (fields: object, more: Partial<Now> = {}): Now => ({
  userInfo: me({ id: 7, ...fields }),
  isBoss: false,
  pluginInfo: ON,
  baseConfig: { shop: { agent_name: '', receiving_is_appoint: 0 } },
  ...more,
})
const member_tool = [{ menu_title: 'APP下载', menu_pic: '', menu_link: '/pages/setting/appdown/appdown' }]

/** "直播电商（发布短视频）: 申请主播": a card, the link in its head, and its entries. */
const told = (layout: object, who: Now, tools: typeof member_tool = []) =>
  cardsOf(readLayout(JSON.stringify(layout)), tools, who).map(
    ({ title, more, entries }) =>
      `${title}${more ? `（${more.label}）` : ''}: ${entries.map(({ label }) => label).join(' ')}`,
  )

const tool = { data: { shsz: '机构入驻', shdd: '申请代理', qszx: '骑手中心', wdht: '我的合同', wdhb: '' } }
const tzzt = { data: { smqr: '扫码确认', dthdd: '待提货订单' } }
const live = { data: { live_zb: '我要直播' } }
const job = { qiuzhi: { data: { zpxt_wyzp: '我要招聘' } }, zhaopin: { data: { zpxt_wyqz: '我要求职' } } }
test.each<[string, object, Now, string[]]>([
  ['a shopper may apply', { tool }, now({}), ['会员工具: 机构入驻 申请代理 申请骑手']],
  [
    'who has the roles works with them',
    { tool, tzzt, live },
    now({ sid: 3, is_agent: 2, is_rider: 1, is_contract: 1, mention_id: 4, is_live: 1 }),
    [
      '商家管理: 机构中心',
      '上门与配送: 骑手中心',
      '会员工具: 代理中心 我的合同',
      '门店自提: 扫码确认 待提货订单',
      '直播电商（发布短视频）: 我要直播',
    ],
  ],
  ['a role under review shows nothing', { live }, now({ is_live: 2 }), ['直播电商（发布短视频）: ']],
  ['no pickup point yet', { tzzt }, now({}), ['门店自提: 申请门店']],
  ['without the feature', { tzzt, live, tool }, now({}, { pluginInfo: {} }), ['会员工具: ']],
  ['a job seeker', job, now({}), ['求职招聘: 我要招聘']],
  ['an employer', job, now({}, { isBoss: true }), ['求职招聘: 我要求职']],
  ['staff only', { wcrm: { data: { wdkh: '我的客户' } } }, now({}), []],
  ['an empty section', { live: { data: {} }, tool: { data: [] } }, now({}), []],
  [
    'named by the operator, entries and link switched off',
    { yuncang: { title: '桥西云仓', data: { yc_wyjh: 0 } }, esjysc: { data: { fbxz: '', wfbd: 1 } } },
    now({}),
    ['桥西云仓: ', '闲置市场: 我发布的'],
  ],
])('%s', (_, layout, who, cards) => expect(told(layout, who)).toEqual(cards))

test('tools that the operator has added need no section', () =>
  expect(told({}, now({}), member_tool)).toEqual(['会员工具: APP下载']))

test('who works here finds the tools of each role in a card, the most used first', () => {
  const opening = (...links: string[]) => links.map((menu_link) => ({ menu_title: menu_link, menu_pic: '', menu_link }))
  const sent = opening(
    '/pages/chat/circle/circle',
    '/pages/supplier/shop_cate_tree/shop_cate_tree',
    '/pages/supplier/editproduct/editproduct',
    '/pages/oa/clock/clock',
  )
  const [chat, tree, product, clock] = sent.map(({ menu_link }) => menu_link)
  expect(told({}, now({ sid: 3, is_staff: 1 }), sent)).toEqual([
    `商家管理: ${product} ${tree}`,
    `员工办公: ${clock}`,
    `会员工具: ${chat}`,
  ])
  expect(told({}, now({}), sent)).toEqual([`会员工具: ${chat} ${tree} ${product} ${clock}`])
})

test('balances stand in the order of the layout; only points and counts have no decimals', () => {
  const layout = {
    money: { data: { jf: '积分', yr: '余额', gold: '黄金', red_num: '优惠券' } },
    m_tx: { data: { cz: 1 } },
  }
  const balances = balancesOf(
    readLayout(JSON.stringify(layout)),
    me({ integral: '2680.50', money: '1128.5', gold: 7.77, red_num: 12 }),
  )
  expect(balances.map(({ iden, title, text, tip }) => [iden, title, text, tip || ''])).toEqual([
    ['integral', '积分', '2,680', ''],
    ['money', '余额', '1,128.50', '可充值'],
    ['gold', '黄金', '7.77', ''],
    ['red_num', '优惠券', '12', ''],
  ])
})

test.each([
  [{ nickname: '橹声街老陈' }, '橹声街老陈'],
  [{ nickname: '橹声街的老陈' }, '橹声街的老 ...'],
  [{ nickname: '', username: 'lao' }, 'lao'],
])('the referrer %j', (tid_cn, name) => expect(referrerOf(me({ tid_cn }))).toBe(name))

test('who has no paid level is shown with the one that points have earned', () => {
  const level = { rating_cn: '普通会员', coin_rating: 2, coin_rating_cn: '银杏会员' }
  expect([levelOf(me({ ...level, rating: 1 })), levelOf(me({ ...level, rating: 2 }))]).toEqual(['银杏会员', '普通会员'])
})
