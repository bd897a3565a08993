import type { Member } from '~/accounts/members'
import { favourites } from '~/catalogue/favourites'
import { refuse } from '~/core'
import { findRow, paged } from '~/rows'
import { table } from '~/seed'

const all = table('community', { kind: '', id: 0, title: '', content: '', piclink: '', video: '' })

/** What members have collected of one kind. */
export function kept(kind: 'course' | 'material' | 'classified' | 'post') {
  const rows = all.filter((row) => row.kind === kind)
  const collected = favourites((me) => (me.id <= 2 ? rows.map(({ id }) => id) : []))
  return {
    toggle: (me: Member, id: string) => collected.toggle(me, findRow(rows, id).id),
    cancel: (me: Member, id: string) =>
      collected.has(me, Number(id)) ? collected.toggle(me, Number(id)) : refuse('您还没有收藏'),
    /** With the time at which each was collected. */
    page: (me: Member, page: { page: string; page_size: string }) =>
      paged(collected.of(me), page).map(({ id, created_time }) => ({ ...findRow(rows, id), created_time })),
  }
}
