import { getQw } from '@/api/qw'
import { account } from '~/accounts/accounts'
import { byName } from '~/accounts/members'
import { answers, refuse } from '~/core'

export default answers(getQw, {
  // in the sandbox a phone number proves itself
  power_qw_login: ({ code }) => account(byName(code) ?? refuse('授权码无效')),
})
