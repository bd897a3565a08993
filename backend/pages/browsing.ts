import type { visitorRecord } from '@/api/page'
import { hiddenNumber } from '@/domain/person'
import { byUsername, type Member, members, publicProfileOf } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { newId } from '~/rows'

interface Visit {
  id: number
  sharer: Member
  reader: Member
  begun: number
  /** When the reader was last known to be there. */
  seen: number
}
/** Who has looked at what somebody has shared, newest first; the demo members have shared a little already. */
const visits = members.slice(0, 2).flatMap((sharer) =>
  [4, 9, 17, 4, 28, 33, 9, 41].map((reader, i): Visit => {
    const begun = now() - i * 11 * HOUR - sharer.id * 900
    return { id: newId(), sharer, reader: members[reader]!, begun, seen: begun + 20 + ((reader * 13 * (i + 1)) % 140) }
  }),
)

/** Begins a visit to what somebody shares; 0 when there is nobody to tell. */
export function visit(reader: Member, tshare: string) {
  const sharer = byUsername(tshare)
  if (!sharer || sharer === reader) return 0
  const id = newId()
  visits.unshift({ id, sharer, reader, begun: now(), seen: now() })
  return id
}

/** The reader is still there: 1 as long as it counts, which is a quarter of an hour. */
export function stay(reader: Member, id: string) {
  const found = visits.find((visit) => visit.reader === reader && visit.id === Number(id))
  if (!found || now() - found.begun > 900) return 0
  found.seen = now()
  return 1
}

export const visitorsOf = (me: Member): (typeof visitorRecord)[] => {
  const mine = visits.filter(({ sharer }) => sharer === me)
  return [...new Set(mine.map(({ reader }) => reader))].map((reader) => {
    const theirs = mine.filter((visit) => visit.reader === reader)
    const { id: uid, tel } = reader
    const { avatar, username } = publicProfileOf(reader)
    return {
      uid,
      avatar,
      username,
      tel: hiddenNumber(tel),
      avg: Math.round(theirs.reduce((sum, { begun, seen }) => sum + seen - begun, 0) / theirs.length),
      browse_zj_time: theirs[0]!.begun,
      browse_sc_time: theirs.at(-1)!.begun,
      browse_count: theirs.length,
      is_share: uid % 2,
      wxewm: uid % 3 ? 1 : 0,
      operator_id: 0,
    }
  })
}
