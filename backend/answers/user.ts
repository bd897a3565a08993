import { getUser } from '@/api/user'
import { answers, refuse } from '../core'
import { byName, keyOf, type Member } from '../members'

/** The record that an account gets of itself. */
const account = (me: Member) => ({ ...me, user_key: keyOf(me) })

answers(getUser, {
  usernameLogin: ({ username }) => account(byName(username) ?? refuse('账号或密码错误')),
  getUserInfo: (_, { me }) => account(me),
  loginOut: () => '',
  getImUserInfo: (_, { me }) => ({ appid: '1', im: me.im, im_sig: '' }),
  getImCompanyInfo: (_, { me }) => ({ appid: '1', im: me.company_im, im_sig: '' }),
})
