import { regions } from '@/domain/address'
import { movement, type Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { byKey, type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** The signed-in user. */
export const userInfo = {
  id: 0,
  /** Names the user in every request; `user_key` signs it and is never sent. */
  uid: '',
  user_key: '',
  /** The account name, which is also the invitation code. */
  username: '',
  nickname: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  /** Unix seconds, like every time of a record; 0 when not set. */
  birthday: 0,
  signature: '',
  ...regions,
  tel: '',
  /** Background of the user centre's head. */
  piclink: '',

  /** Accounts at the messaging service: the user's own, and that of the company for which the user recruits. */
  im: '',
  company_im: '',

  /** The referrer. 0: there is none; missing: the server doesn't say. */
  tid: undefined as Id | undefined,
  tid_cn: { nickname: '', username: '' },
  /** People referred directly, the whole team, and those of it who have bought a level. */
  ynumber: 0,
  znumber: 0,
  zvip: 0,

  /** Membership level; decides prices. */
  rating: 0,
  rating_cn: '',
  coin_rating: 0,
  coin_rating_cn: '',
  upgrade_time: 0,

  /** Balance, commission that can be withdrawn, points, what a merchant has earned, and further funds. */
  money: '' as Yuan,
  amount: '' as Yuan,
  integral: '' as Yuan,
  supply: '' as Yuan,
  coin: '' as Yuan,
  coin_storage: '' as Yuan,
  wages: '' as Yuan,
  margin: '' as Yuan,
  deposit: '' as Yuan,
  gdsy_reward: '' as Yuan,
  /** Rewards for referrals so far. */
  sum_amount: '' as Yuan,
  /** Coupons held. */
  red_num: 0,

  /** Identity: legal name, card number, both sides of the card, and the phone number given with it. */
  name: '',
  card: '',
  card_face: '',
  card_bg: '',
  rz_tel: '',
  /** Printed on the cloud warehouse's certificate. */
  wechat: '',
  authorization_unit: '',
  authorization_name: '',
  company_title: '',

  /** Roles: 1, or an id above 0, where the user has them. */
  is_supplier: 0,
  /** The merchant's shop. */
  sid: 0,
  /** The merchant wants to hear about new orders. */
  is_voice: 0,
  is_rider: 0,
  is_rider_work: 0,
  /** The home-service worker's record. */
  is_receiving: 0,
  /** The pickup point that the user runs. */
  mention_id: 0,
  is_shareholder: 0,
  is_operate_staff: 0,
  is_staff: 0,
  is_company: 0,
  is_agent: 0,
  is_contract: 0,
  is_live: 0,
  /** 0: may not add friends. */
  is_friends: 0,
  is_external_userid: 0,
  /** The mini-program profile is complete. */
  is_applets_login: 0,

  /** Unread notices. */
  is_view: 0,
  /** Orders to pay, to be sent, to receive, to review, in after-sale. */
  my_order_num_1: 0,
  my_order_num_2: 0,
  my_order_num_3: 0,
  my_order_num_4: 0,
  my_order_num_5: 0,
  /** Auctions: taking part, to pay, won. */
  my_order_num_8: 0,
  my_order_num_9: 0,
  my_order_num_10: 0,
  /** Home services: to pay, to verify, to be served, in service, to review, in after-sale. */
  my_receiving_order_num_0: 0,
  my_receiving_order_num_1: 0,
  my_receiving_order_num_2: 0,
  my_receiving_order_num_3: 0,
  my_receiving_order_num_4: 0,
  my_receiving_order_num_5: 0,
  /** Errands: to place, under way, delivered. */
  my_new_order_num_1: 0,
  my_new_order_num_2: 0,
  my_new_order_num_3: 0,
}

/** What the user's own page offers: its layout as JSON text, and tools that the platform adds. */
export const userCentre = { flag: '', member_tool: [{ menu_title: '', menu_pic: '', menu_link: '' }] }

/** A delivery address. */
export const userAddress = {
  id: 0,
  name: '',
  tel: '',
  ...regions,
  /** What follows the region. Picked on the map: the place, "-" and the house number. */
  address: '',
  /** Empty unless picked on the map. */
  latitude: '',
  longitude: '',
  /** 1: the default address. */
  is_show: 0,
}

/** Where withdrawals are paid to; pictures are the payment codes. */
export const withdrawalAccount = {
  wechat: '',
  wechat_pic: '',
  alipay: '',
  alipay_name: '',
  alipay_pic: '',
  bank_card: '',
  bank_name: '',
  bank: '',
  bank_province: '',
  bank_city: '',
  /** The branch. */
  bank_network: '',
}

/** One kind of platform notice, with the latest of them. */
export const noticeKind = {
  id: 0,
  /** 1 registration, 2 orders, 3 reviews, 4 funds, and what the platform adds. */
  types: 0,
  title: '',
  piclink: '',
  view_number: 0,
  data: { id: 0, content: '', created_time: 0 },
}
export const notice = { title: '', content: '', created_time: 0, links: '' }

/** A coupon, held or offered. Offered ones name their conditions in the `cdn_` fields. */
export const couponInfo = {
  id: 0,
  title: '',
  desc: '',
  money: '' as Yuan,
  /** The least that must be spent. */
  xfm: '' as Yuan,
  cdn_xfm: '' as Yuan,
  /** Above 0: for one product. */
  pid: 0,
  cdn_pid: 0,
  p_title: '',
  p_piclink: '',
  /** For some categories: their ids joined by "@", and their names. */
  cid: '',
  cdn_cid: '',
  cdn_cid_cn: '',
  end_time: 0,
  use_time: 0,
  /** Of a coupon that is over: "已使用" or "已过期". */
  info: '',
  /** Days that an offered one is good for. */
  lifetime: 0,
  /** Offered for nothing (0), for points (1) or for money (2), at this price. */
  pay_types: 0,
  jf_change: '' as Yuan,
  /** "0": can still be had. */
  txt: '',
  is_have: 0,
  /** Who gave it away to this user. */
  send_id: 0,
  send_nickname: '',
  send_username: '',
}
/** Coupons of one merchant; 0 is the platform's own shop. Offered ones name it in `cdn_sid`. */
export const couponGroup = { sid: 0, cdn_sid: 0, red: [couponInfo] }

/** Something that the user has looked at. */
export const footPrint = { types: '', pid: 0, title: '', piclink: '', price: '' as Yuan, created_time: 0 }

/** How an application stands: 0 under review, 1 approved, 2 refused for the reason in `remark`; left out: not yet applied. */
const review = { is_check: undefined as Id | undefined, remark: '' }

export const agentApplication = {
  ...review,
  /** "3" province, "2" city, "1" district, "4" township. */
  types: '',
  title: '',
  add: '',
  name: '',
  card: '',
  ...regions,
  /** Pictures: both sides of the identity card and the business licence. */
  cardpositive: '',
  cardnegative: '',
  license: '',
}
export const riderApplication = {
  ...review,
  /** Which level its region goes down to, if the server says so: numbered as an agent's. */
  types: undefined as Id | undefined,
  name: '',
  tel: '',
  card: '',
  card_face: '',
  card_bg: '',
  ...regions,
  school: '',
  education: '',
}

/** What one who invites others shows them. */
export const invitation = {
  /** Pictures of which posters are made. */
  banner: [{ piclink: '' }],
  user: { title1: '', title2: '', avatar: '' },
  /** Those who came. */
  user_ar: [{ ...profile, created_time: 0 }],
  /** The user's QR code, and backgrounds. */
  wy_ewm: '',
  qr_code_bj: '',
  qr_mdm_bj: '',
}

/** Someone whom the user has referred. */
export const teamMember = {
  avatar: '',
  sex: 0,
  nickname: '',
  username: '',
  rating_cn: '',
  created_time: 0,
  znumber: 0,
}

/** One way to buy a membership level. */
export const membershipOption = {
  id: 0,
  title: '',
  price: '' as Yuan,
  /** JSON text of `membershipBenefits`. */
  explain: '',
  /** Products that come with it; one with `is_virtual` "0" has to be sent somewhere. */
  give_cn: [{ 0: maybe({ title: '', piclink: '', is_virtual: '' }), number: 0 }],
}
export const membershipBenefits = [{ pic: '', tit: '', desc: '' }]
export const membershipLevel = { title: '', title_sub: '', piclink: '', pro: [membershipOption] }

/** An account at the messaging service with its signature. */
const messagingAccount = { appid: '', im: '', im_sig: '' }

/** The code that was typed, and the ticket that came when it was sent. */
interface TypedCode {
  code: string
  unicode: string
}
/** Who brought a new user here. */
interface Origin {
  tshare?: string
  channel?: string
}
/** Somebody's profile at another service; `code` is the proof of it. */
interface OutsideProfile {
  openid: string
  unionid: string
  nickname: string
  headimgurl: string
  province: string
  city: string
  code?: string
  channel?: string
}
interface NewPassword extends TypedCode {
  new_password: string
  old_password?: string
  tel: string
  quhao: string
}
interface NewPhone extends TypedCode {
  tel: string
  old_tel: string
  quhao: string
}
type NewAddress = Partial<Omit<typeof userAddress, 'id'>> & { address2?: string }

/** What belongs to a person. Passwords are encrypted by the caller; `quhao` is the country's calling code ("86"). */
export const getUser = {
  // ---- signing in and registering

  /** By password, or with `is_code` by SMS code; `password` is then the one to use from now on. */
  usernameLogin: post<{ username: string; password: string; quhao: string; is_code?: 1 } & Partial<TypedCode>>(
    '/mobile/power/user_login',
  ).gives(userInfo),
  usernameRegister: post<{ username: string; password: string; quhao: string; nickname: string } & TypedCode & Origin>(
    '/mobile/power/user_reg',
  ).gives(userInfo),
  /** Sets a forgotten password anew. */
  usernameChangePassword: post<{ username: string; password: string; quhao: string } & TypedCode>(
    '/mobile/power/change_password',
  ),
  /** Sends an SMS code and gives the ticket that goes back with it. */
  userSendCode: post<{ tel: string }>('/mobile/power/sendcode').gives(''),
  powerValidateCode: post<{ tel: string } & TypedCode>('/mobile/power/validate_code'),
  /** The login panel's next step. */
  powerValidateUsername: post<{ username: string }>('/mobile/power/validate_username').gives(0),
  /** `status` "0": there is such an account, "1": there is none. */
  checkIsHaveUser: post<{ username: string }>('/mobile/power/is_have_user').gives(undefined, { status: '' }),
  /** With the number that the phone itself has given. */
  appDunReg: post<{ tel: string; access_token?: string; openid?: string } & Origin>('/mobile/power/dun_reg').gives(
    userInfo,
  ),
  appWxLogin: post<OutsideProfile>('/mobile/power/app_wx_login').gives(userInfo),
  /** Gives the web address where the messenger asks the user. */
  wechatLogin: post<{ final_link: string } & Origin>('/mobile/power/weixin_login').gives(''),
  /** From inside a mini-program; `code_tel` comes from its phone-number button. */
  appletsLogin: post<
    { code: string; code_tel?: string; extra?: 'applets'; avatar?: string; nickname?: string } & Origin
  >('/mobile/power/applets').gives(userInfo),
  /** What the mini-program's user is called so far. */
  getAppletsOpenId: post<{ code: string }>('/common/applets_pay/applets_login').gives({ avatar: '', nickname: '' }),
  alipayLogin: post<OutsideProfile>('/mobile/power/xcx_zfb_login').gives(userInfo),
  toutiaoLogin: post<OutsideProfile>('/mobile/power/tiktok_login').gives(userInfo),
  loginOut: post('/mobile/user/logout'),

  // ---- profile

  getUserInfo: post('/mobile/ucenter/user_all').gives(userInfo),
  saveUserInfo: post<{
    nickname?: string
    avatar?: string
    sex?: number
    birthday?: number
    signature?: string
    province?: string
    city?: string
    area?: string
    town?: string
    /** Cover picture of the user's moments. */
    friend_background?: string
  }>('/mobile/ucenter/complete_info'),
  appletsCompleteInfo: post<
    { avatar?: string; headimgurl?: string; nickname?: string; code?: string; extra?: 'applets' } & Origin
  >('/mobile/ucenter/applets_login'),
  /** The changed record; without an `id` it has to be asked for. */
  appletsCompletePhone: post<{ code_tel: string }>('/mobile/ucenter/applets_tel').gives(userInfo),
  appletBindShare: post<{ tshare: string }>('/mobile/ucenter/applets_tshare'),
  /** First phone number, and a new one later. The changed record; without an `id` it has to be asked for. */
  addUserBindPhone: post<NewPhone>('/mobile/ucenter/bind_mobile').gives(userInfo),
  editUserBindPhone: post<NewPhone>('/mobile/ucenter/change_mobile').gives(userInfo),
  /** Tickets for the two. */
  sendUserBindPhoneCode: post<Omit<NewPhone, keyof TypedCode>>('/mobile/ucenter/sendcode').gives(''),
  sendUserBindPhoneCode2: post<Omit<NewPhone, keyof TypedCode>>('/mobile/ucenter/sendcode2').gives(''),
  /** Names the referrer by account name. */
  getUserBindShare: post<{ tshare: string }>('/mobile/ucenter/bind_share'),
  setUserLoginPassword: post<NewPassword>('/mobile/ucenter/change_password'),
  /** Six digits. */
  setUserPayPassword: post<NewPassword>('/mobile/ucenter/pay_password'),
  /** True: there is no login password yet, no pay password yet. */
  getUserAccountState: post('/mobile/ucenter/get_account_state').gives({ is_mrmm: false, is_szzfmm: false }),
  getUserInfoFlag: post('/mobile/ucenter/flag').gives(userCentre),
  /** Neither true nor false: the server doesn't say. */
  getUserInfoStatus: post('/mobile/ucenter/address_bank').gives({
    is_have_address: undefined as boolean | undefined,
    is_have_bank: undefined as boolean | undefined,
  }),
  getWithdrawInfo: post('/mobile/ucenter/withdrawal_info').gives(withdrawalAccount),
  saveUserWechat: post<{ wechat: string; wechat_pic: string }>('/mobile/ucenter/wechat_saveedit'),
  saveUserAlipay: post<{ alipay: string; alipay_name: string; alipay_pic: string }>('/mobile/ucenter/alipay_saveedit'),
  setUserReceivingAccount: post<{
    bank_card: string
    bank_name: string
    bank: string
    bank_province: string
    bank_city: string
    bank_network: string
  }>('/mobile/ucenter/bind_account'),
  saveUserRealName: post<{ realName: string; cardNo: string; rz_tel: string; card_face: string; card_bg: string }>(
    '/mobile/ucenter/sfrz',
  ),
  setUserPushClientId: post<{ push_clientid: string }>('/mobile/ucenter/set_push_clientid'),

  // ---- notices

  getUserNotice: post<Paging & { types: Id }>('/mobile/ucenter/my_letter').gives([notice]),
  getUserSystemNoticeInfo: post('/mobile/ucenter/letter_info').gives([noticeKind]),
  getUserNoticeNumber: post('/mobile/ucenter/get_notice_is_view'),

  // ---- delivery addresses

  getUserAddress: post('/mobile/address/show_address').gives([userAddress]),
  getDefaultAddress: post('/mobile/address/show_address_one').gives(maybe(userAddress)),
  singleUserAddress: post<{ id: Id }>('/mobile/address/single_address').gives(userAddress),
  addUserAddress: post<NewAddress>('/mobile/address/add_address').gives(userAddress),
  editUserAddress: post<NewAddress & { id: Id }>('/mobile/address/edit_address').gives(userAddress),
  delUserAddress: post<{ id: Id }>('/mobile/address/del_address'),
  /** Makes it the default. */
  defaultUserAddress: post<{ id: Id; is_show: 1 }>('/mobile/address/edit_show'),

  // ---- coupons

  getNoUseCouponList: post<Paging>('/mobile/coupon/my_coupon_list').gives([couponGroup]),
  /** Used and expired ones. */
  getUseCouponList: post<Paging>('/mobile/coupon/my_coupon_history').gives([couponGroup]),
  /** Those on offer, of one shop or of all. */
  getExchangeCouponList: post<Partial<Paging> & { sid?: Id }>('/mobile/coupon/packet_list').gives([couponGroup]),
  getCouponNumber: post('/mobile/coupon/number').gives({ not_used: 0, yes_used: 0, all_used: 0 }),
  receiveCoupon: post<{ id: Id }>('/mobile/coupon/receive'),
  /** Pays with points. */
  integrealExchangeCoupon: post<{ id: Id }>('/mobile/coupon/packet_jf'),
  /** Digits: the order to pay; anything else: nothing is left to pay. */
  moneyExchangeCoupon: post<{ id: Id }>('/mobile/coupon/packet_ye').gives(''),

  // ---- footprints and feedback

  addUserFootPrint: post<{
    title: string
    piclink: string
    types:
      | '商品'
      | '资讯'
      | '主题页面'
      | '招聘会'
      | '商家店铺'
      | '动态'
      | '职位'
      | '简历'
      | '同城信息'
      | '公司'
      | '表单'
      | '内容付费'
    pid: Id
  }>('/mobile/footprint/saveadd'),
  /** `created_time`: midnight of one day. */
  getUserFootPrint: post<Paging & { types?: string; created_time?: number }>('/mobile/footprint/lists').gives({
    sum: 0,
    startDate: '',
    endDate: '',
    data: [footPrint],
  }),
  /** The days on which there are any. */
  getUserFootGroup: post<{ types?: string }>('/mobile/footprint/group_lists').gives([{ created_time: 0 }]),
  getUserFootType: post('/mobile/footprint/footprint_type').gives(['']),
  getFeedbackType: post('/mobile/feedback/feedback_type').gives(['']),
  /** `piclink`: pictures joined by "@". */
  getFeedbackSaveadd: post<{ types: string; content: string; tel: string; man: string; piclink: string }>(
    '/mobile/feedback/saveadd',
  ),
  getFeedbackLists: post<Paging>('/mobile/feedback/lists').gives([
    { types: '', content: '', reply: '', created_time: 0 },
  ]),

  // ---- agents and riders

  agentApply: post<Partial<typeof agentApplication>>('/mobile/agent/apply'),
  /** `config`: which fields the form shows, such as "agent_company_title". */
  agentFindApply: post('/mobile/agent/find_apply').gives({
    config: byKey({ value: 0 }),
    content: maybe(agentApplication),
  }),
  getAgentInfo: post('/mobile/agent/member').gives({
    is_agent: 0,
    agent_province: '',
    agent_city: '',
    agent_area: '',
    agent_town: '',
    agent_order: 0,
    agent_reward: '' as Yuan,
  }),
  getAgentIncome: post<Paging>('/mobile/agent/running_water').gives([movement]),
  riderApply: post<Partial<typeof riderApplication>>('/mobile/rider/rider_apply_save'),
  /** Without `info` the user has not applied. */
  riderFindApply: post('/mobile/rider/rider_apply').gives({
    info: undefined as unknown,
    content: maybe(riderApplication),
  }),

  // ---- invitations and team

  /** `ewm_type`: for the app and browsers ("1"), the messenger's browser ("2") or the mini-program ("3"). */
  getUserShareQrcode: post<{ id: Id; ewm_type: '1' | '2' | '3' }>('/mobile/qr/entrance').gives(invitation),
  getUserTeamInfo: post('/mobile/plugin_im/zttj').gives({ today: 0, yesterday: 0, zvip: 0, notice: [''] }),
  getUserTeamList: post<{ level: 1 }>('/mobile/plugin_im/zhituiren').gives([teamMember]),
  getTeamNoticeMsg: post('/mobile/plugin_im/one_letter'),
  getActivityNoticeMsg: post('/mobile/plugin_im/one_recommend_letter'),

  // ---- messaging, membership, payment code, official account

  getImUserInfo: post('/mobile/im/login', 'raw').gives(messagingAccount),
  getImCompanyInfo: post('/mobile/im/company_login', 'raw').gives(messagingAccount),
  getVipSystemLists: post('/mobile/vip_system/lists').gives([membershipLevel]),
  /** Gives the order to pay. */
  getVipSystemOrder: post<{ id: Id; address_id?: Id }>('/mobile/vip_system/order').gives(''),
  /** The text of the QR code; empty when the pay password is asked for first. */
  getOrderPayPaymentCode: post<{ password?: string }>('/mobile/order_pay/payment_code').gives(''),
  /** `subscribe` 0: doesn't follow the official account, whose QR code is `wxewm`. */
  getUserIsAttentionWechat: post('/mobile/theme/is_subscribe').gives({ wxewm: '', subscribe: 0 }),
}
