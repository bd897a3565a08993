/** What the server keeps of messages for good: what was really said, whatever the app tells of it. */
import type { archiveRow } from '@/api/chat'
import { toArchive } from '@/common/chat/cards'
import { paged } from '~/rows'
import { type Chat, entriesFor, entryOf, memberBehind, otherIn, person } from './chats'
import { byIm, shownTo } from './friends'

export function archive(me: string, ID: string) {
  const entry = entryOf(ID)
  if (entry?.from === me) entry.isArchived = true
}
export function takeFromArchive(me: string, place: Chat, sequence: number) {
  const entry = place.entries[sequence - 1]
  if (entry?.from === me) entry.isArchived = false
}

export function archived(me: string, place: Chat, page: { page: string; page_size: string }): (typeof archiveRow)[] {
  const viewer = byIm(me)
  const kept = entriesFor(place, me).filter(({ isArchived, isRevoked }) => isArchived && !isRevoked)
  return paged(kept.reverse(), page)
    .reverse()
    .flatMap((entry) => {
      const row = toArchive(entry.content)
      if (!row) return []
      const { from, time, sequence } = entry
      const { nick: nickname, avatar } = person(from)
      const who = memberBehind(from)
      return {
        nickname,
        username: from,
        avatar,
        ...(who && shownTo(viewer, who)),
        ...row,
        uid_im: from,
        tid_im: place.group ? place.id : otherIn(place, from),
        created_time: time,
        msg_key: sequence,
      }
    })
}
