/** What the server keeps of messages for good: what was really said, whatever the app tells of it. */
import type { archiveRow } from '@/api/chat'
import { toArchive } from '@/common/chat/cards'
import type { Member } from '~/accounts/members'
import { paged } from '~/rows'
import { chatOf, entriesFor, entryOf, memberBehind, otherIn, person } from './chats'
import { shownTo } from './friends'
import { accountsOf } from './online'

/** All chats that somebody has with another account or in a group, and the own account in each. */
const chatsWith = (me: Member, im: string, isGroup: boolean) =>
  isGroup
    ? [{ account: me.im, place: chatOf(me.im, `GROUP${im}`) }]
    : accountsOf(me)
        .filter((account) => account !== im)
        .map((account) => ({ account, place: chatOf(account, `C2C${im}`) }))

export function archive(me: Member, ID: string) {
  const entry = entryOf(ID)
  if (entry && accountsOf(me).includes(entry.from)) entry.isArchived = true
}
/** Forgets what was revoked at this place. */
export function takeFromArchive(me: Member, im: string, sequence: number) {
  for (const { account, place } of chatsWith(me, im, im.startsWith('g'))) {
    const entry = place.entries[sequence - 1]
    if (entry?.isRevoked && entry.from === account) entry.isArchived = false
  }
}

type Wanted = Record<'is_c2c' | 'im' | 'page' | 'page_size', string>
export function archived(me: Member, { is_c2c, im, ...page }: Wanted): (typeof archiveRow)[] {
  const kept = chatsWith(me, im, is_c2c === '1')
    .flatMap(({ account, place }) => entriesFor(place, account).map((entry) => ({ place, entry })))
    .filter(({ entry }) => entry.isArchived && !entry.isRevoked)
    .sort((a, b) => b.entry.time - a.entry.time || b.entry.sequence - a.entry.sequence)
  return paged(kept, page)
    .reverse()
    .flatMap(({ place, entry }) => {
      const row = toArchive(entry.content)
      if (!row) return []
      const { from, time, sequence } = entry
      const { nick: nickname, avatar } = person(from)
      const who = memberBehind(from)
      return {
        nickname,
        username: from,
        avatar,
        ...(who && shownTo(me, who)),
        ...row,
        uid_im: from,
        tid_im: place.group ? place.id : otherIn(place, from),
        created_time: time,
        msg_key: sequence,
      }
    })
}
