import { getUser } from '@/api/user'
import { answers, refuse } from '../core'
import { members } from '../members'

answers(getUser, {
  usernameLogin: ({ username }) => members.find((member) => member.username === username) ?? refuse('账号或密码错误'),
  getUserInfo: (_, { me }) => me,
  loginOut: () => '',
  getImUserInfo: (_, { me }) => ({ appid: '1', im: me.im, im_sig: '' }),
  getImCompanyInfo: (_, { me }) => ({ appid: '1', im: me.company_im, im_sig: '' }),
})
