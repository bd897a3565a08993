/** Who reads what members share. */
import { byUsername, type Member, members } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { newId } from '~/rows'

interface Visit {
  id: number
  sharer: Member
  reader: Member
  /** 资讯 or 产品. */
  types: string
  begun: number
  /** When the reader was last known to be there. */
  seen: number
}
/** Who has looked at what somebody has shared, newest first; the demo members have shared a little already. */
const visits = members.slice(0, 2).flatMap((sharer) =>
  [4, 9, 17, 4, 28, 33, 9, 41].map((reader, i): Visit => {
    const begun = now() - i * 11 * HOUR - sharer.id * 900
    const types = i % 2 ? '产品' : '资讯'
    const seen = begun + 20 + ((reader * 13 * (i + 1)) % 140)
    return { id: newId(), sharer, reader: members[reader]!, types, begun, seen }
  }),
)

/** Begins a visit to what somebody shares; 0 when there is nobody to tell. */
export function visit(reader: Member, tshare: string, types: string) {
  const sharer = byUsername(tshare)
  if (!sharer || sharer === reader) return 0
  const id = newId()
  visits.unshift({ id, sharer, reader, types, begun: now(), seen: now() })
  return id
}

/** The reader is still there: 1 as long as it counts, which is a quarter of an hour. */
export function stay(reader: Member, id: string) {
  const found = visits.find((visit) => visit.reader === reader && visit.id === Number(id))
  if (!found || now() - found.begun > 900) return 0
  found.seen = now()
  return 1
}

/** Who has looked at what somebody shares, the latest first, and how often: the latest first, too. */
export const readersOf = (me: Member) => {
  const mine = visits.filter(({ sharer }) => sharer === me)
  return [...new Set(mine.map(({ reader }) => reader))].map((reader) => ({
    reader,
    visits: mine.filter((visit) => visit.reader === reader),
  }))
}
/** Whether anybody has come through somebody's own links, to what is of the given kind. */
export const isShared = (by: Member, kind?: string) =>
  visits.some(({ sharer, types }) => sharer === by && (!kind || types === kind))
