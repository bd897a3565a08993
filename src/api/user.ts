import type { Yuan } from '@/domain/money'
import { post } from './request'

/** The signed-in user. */
export const userInfo = {
  id: 0,
  uid: '',
  user_key: '',
  username: '',
  nickname: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  birthday: 0,
  signature: '',
  province: '',
  city: '',
  area: '',
  town: '',
  tel: '',
  im: '',
  company_im: '',
  /** The referrer's id; null when the server doesn't say. */
  tid: undefined as number | string | undefined,
  tid_cn: { nickname: '', username: '' },
  rating: 0,
  rating_cn: '',
  money: '' as Yuan,
  is_supplier: 0,
  is_voice: 0,
  is_company: 0,
  is_view: 0,
}

export const getUser = {
  usernameLogin: post<{
    username: string
    password: string
    quhao: string
    code?: string
    unicode?: string
    is_code?: 1
  }>('/mobile/power/user_login').gives(userInfo),
  getUserInfo: post('/mobile/ucenter/user_all').gives(userInfo),
  loginOut: post('/mobile/user/logout'),
  /** The user's account at the messaging service. */
  getImUserInfo: post('/mobile/im/login', 'raw').gives({ appid: '', im: '', im_sig: '' }),
  /** The account of the user's company there. */
  getImCompanyInfo: post('/mobile/im/company_login', 'raw').gives({ appid: '', im: '', im_sig: '' }),
}
