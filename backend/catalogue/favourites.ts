import { same } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { DAY, now } from '~/clock'
import { perMember } from '~/rows'

/** Things of one kind that members collect; `atFirst` names what somebody has collected before. */
export function favourites(atFirst: (me: Member) => number[]) {
  /** Newest first. */
  const of = perMember((me) => atFirst(me).map((id, i) => ({ id, created_time: now() - (i + 1) * 2 * DAY })))
  const at = (me: Member, id: number) => of(me).findIndex((one) => same(one.id, id))
  return {
    of,
    has: (me: Member | undefined, id: number) => !!me && at(me, id) >= 0,
    toggle(me: Member, id: number) {
      const before = at(me, id)
      if (before >= 0) of(me).splice(before, 1)
      else of(me).unshift({ id, created_time: now() })
      return before >= 0 ? '已取消收藏' : '收藏成功'
    },
  }
}
