import { connect } from '@/api/request'
import { $configInfo } from '@/config'
import type { Member } from './accounts/members'
import { openSession } from './accounts/sessions'
import { handle } from './app'

/** For unit tests: the app's own operations, answered here without a server. Says who uses the phone. */
export function pickUp(user?: Member, user_key = user ? openSession(user.uid) : '') {
  globalThis.fetch = async (address, request) => handle(new Request(address as string, request))
  connect({
    baseUrl: 'http://demo/api',
    signFrame: $configInfo.signFrame,
    user: () => ({ uid: user?.uid ?? '', user_key }),
    extra: () => ({}),
    page: () => undefined,
    answered: () => {},
  })
}
