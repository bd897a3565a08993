/** Who has looked at what somebody shares, and whether they are anybody's customer yet. */
import type { visitorRecord } from '@/api/page'
import { type Member, publicProfileOf } from '~/accounts/members'
import { isShared, readersOf } from '~/pages/browsing'
import { clientOf } from './customers'
import { phoneFor } from './roles'

export const visitorsOf = (me: Member): (typeof visitorRecord)[] =>
  readersOf(me).map(({ reader, visits }) => {
    const customer = clientOf(reader.id) ?? { uid: reader.id, operator: 0 }
    return {
      uid: reader.id,
      ...publicProfileOf(reader),
      tel: phoneFor(me, customer),
      avg: Math.round(visits.reduce((sum, { begun, seen }) => sum + seen - begun, 0) / visits.length),
      browse_zj_time: visits[0]!.begun,
      browse_sc_time: visits.at(-1)!.begun,
      browse_count: visits.length,
      is_share: Number(isShared(reader)),
      wxewm: reader.id % 3 ? 1 : 0,
      operator_id: customer.operator,
    }
  })
