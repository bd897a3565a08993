import { byKey, type Id } from '@/domain/record'
import { get, post } from './request'

/** A place of the region tree. */
export const region = { id: 0, title: '', pinyin: '', lat: 0, lng: 0 }

/** An agreement that can be opened by its id. */
export const agreement = { id: 0, title: '' }

/** What the login page offers. */
export const loginConfig = {
  /** The agreements that a user accepts by signing in. */
  footer: [agreement],
  /** Registration asks for a nickname. */
  is_reg_nick: 0,
  /** One tap with the phone's own number. */
  is_app_dun_login: 0,
  is_app_wx_login: 0,
  is_app_Apple_login: 0,
  is_app_douyin_login: 0,
  is_app_qq_login: 0,
  is_app_zfb_login: 0,
}

/** Where the app itself can be had. */
export const appDownInfo = { iphoneapp: '', droidapp: '', update_time: 0 }

/** The platform's configuration. Its sections hold further settings, which are typed when something reads them. */
export const baseConfig = {
  shop: {
    /** The platform's name. */
    head: '',
    desc: '',
    title: '',
    logo: '',
    share_logo: '',
    share_title: '',
    share_cover: '',
    /** The theme colour. */
    button_bj_color: '',
    /** What points are called. */
    integral_cn: '',
    /** What regional agents are called. */
    agent_name: '',
    /** 1: extra hours of a home service can be ordered by themselves. */
    receiving_is_appoint: 0,
    /** Where the app is reached on the web; shared links begin with it. */
    wx_mobile_web: '',
    video_url: '',
    /** "1": nobody gets to their own pages without a phone number, or without a referrer. */
    reg_tel: '',
    reg_permission: '',
    /** 1: addresses are picked on the map, 2: from the region tree, else the setting "is_address_jwd" decides. */
    is_address_jwd: 0,
    is_show_sales: 0,
    /** 1: recommended products follow on a product's page. */
    is_show_tjshop: 0,
  },
  /** Which steps ask for an SMS code: "1" or "0". */
  sms: byKey(''),
  /** QR codes of the enterprise messenger. */
  qw: byKey(''),
  footer: undefined as unknown,
  /** The configuration has arrived at least once. */
  isready: false,
}

export const getConfig = {
  /** One setting by its key; lists arrive joined by "@", switches as "0" and "1". */
  getIden: post<{ iden: string }>('/mobile/config/find_iden').gives(''),
  /** Every setting of a category. */
  getConfigInfo: post<{ cate: string }>('/mobile/config/lists').gives([{ iden: '', value: '' }]),
  /** The regions below `pid`; without one the provinces. */
  getAddressList: post<{ pid?: Id; is_not?: 1 }>('/common/ad/lists_one').gives([region]),
  getLoginConfig: post<{ cate: 'vue_login_bg' }>('/mobile/power/find_by_cate').gives(loginConfig),
  getBannerConfig: post<{ cate: 'news' }>('/mobile/banner/lists').gives([{ piclink: '' }]),
  getAppDownConfig: post('/mobile/app/down').gives(appDownInfo),
  /** The platform's configuration with its plug-in switches. */
  getBaseConfig: post('/mobile/power/plugin_open_all').gives({ ...baseConfig, plugin: byKey({ is_open: 0 }) }),

  /** Credentials for uploading one video. */
  getAliyunVideoToken: get<{ Action: 'CreateUploadVideo'; title: string; fileName: string }>(
    '/common/applets_pay/getToken',
  ).gives({ UploadAuth: '', UploadAddress: '', VideoId: '' }),
  /** New credentials for an upload that takes longer than the first ones last. */
  getAliyunVideoRefresh: get<{ Action: 'RefreshUploadVideo'; VideoId: string }>('/common/applets_pay/refresh').gives({
    UploadAuth: '',
  }),

  getAppletShortLink: post('/common/short_link/xcx'),
  /** `params` holds a record as JSON text. */
  getAppletViewConfig: post<{ params: string }>('/common/notify_url/applets_view'),
  getAppletViewSms: post<{ params: string }>('/common/applets_pay/sms'),
  getWxSdkSign: post('/mobile/weixin/config'),
}
