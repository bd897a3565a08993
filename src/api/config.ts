import { byKey } from '@/domain/record'
import { get, post } from './request'

/** A place of the region tree. */
export const region = { id: 0, title: '', pinyin: '', lat: 0, lng: 0 }

/** An agreement that can be opened by its id. */
export const agreement = { id: 0, title: '' }

/** The platform's configuration. `shop` and the other sections hold further settings, read by name. */
export const baseConfig = {
  shop: {
    head: '',
    title: '',
    logo: '',
    share_logo: '',
    share_title: '',
    share_cover: '',
    button_bj_color: '',
    integral_cn: '',
    wx_mobile_web: '',
    video_url: '',
    reg_tel: '',
    reg_permission: '',
    is_show_sales: 0,
  },
  sms: byKey(''),
  footer: undefined as unknown,
  isready: false,
}

export const getConfig = {
  /** One setting by its key; lists arrive joined by "@". */
  getIden: post<{ iden: string }>('/mobile/config/find_iden').gives(''),
  /** Every setting of a category. */
  getConfigInfo: post<{ cate: string }>('/mobile/config/lists').gives([{ iden: '', value: '' }]),
  /** The regions below `pid`; without one the provinces. */
  getAddressList: post<{ pid?: number; is_not?: 1 }>('/common/ad/lists_one').gives([region]),
  /** The platform's configuration with its plug-in switches. */
  getBaseConfig: post('/mobile/power/plugin_open_all').gives({ ...baseConfig, plugin: byKey({ is_open: 0 }) }),
  getAliyunVideoToken: get<{ Action: 'CreateUploadVideo'; title: string; fileName: string }>(
    '/common/applets_pay/getToken',
  ).gives({ UploadAuth: '', UploadAddress: '', VideoId: '' }),
}
