import { getQw } from '@/api/qw'
import { enter } from '~/accounts/accounts'
import { byAccount } from '~/accounts/members'
import { answers, refuse } from '~/core'

export default answers(getQw, {
  // in the sandbox a phone number proves itself
  power_qw_login: ({ code }) => enter(byAccount(code) ?? refuse('授权码无效')),
})
