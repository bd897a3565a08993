/** Who follows whom: one relation for posts, videos and live rooms. */
import type { fansInfo } from '@/api/dz'
import { says } from '@/domain/search'
import { isNeighbour, type Member, memberById, members, publicProfileOf } from '~/accounts/members'
import { refuse } from '~/core'
import { mark, perMember } from '~/rows'

/** Whoever joins later has no fans yet. */
const fansOf = perMember(
  (who) =>
    new Set(
      isNeighbour(who) ? members.filter((one) => one !== who && isNeighbour(one) && (one.id * who.id) % 7 < 3) : [],
    ),
)

export const follows = (me: Member | undefined, who: Member) => !!me && fansOf(who).has(me)
export const fans = (who: Member) => fansOf(who).size
export const followedBy = (me: Member) => members.filter((who) => follows(me, who))
export const followersOf = (who: Member) => [...fansOf(who)]
/** 0: somebody doesn't follow the other, 1: does, 2: they follow each other. */
export const relation = (me: Member | undefined, who: Member) =>
  me && follows(me, who) ? (follows(who, me) ? 2 : 1) : 0

const TEXTS = ['回关', '已关注', '互关'] as const
const WANTED: Record<string, readonly string[]> = { 关注: ['已关注', '互关'], 粉丝: ['回关', '互关'], 互关: ['互关'] }
/** Whom somebody follows, and by whom they are followed. */
export const relationsOf = (me: Member, name: string, wanted: string): (typeof fansInfo)[] =>
  members
    .filter((who) => follows(me, who) || follows(who, me))
    .map((who) => {
      const pair = follows(me, who) ? { uid: me.id, tid: who.id } : { uid: who.id, tid: me.id }
      return { ...pair, ...publicProfileOf(who), sex: who.sex, status: TEXTS[relation(me, who)]! }
    })
    .filter(
      ({ nickname, username, status }) =>
        says(name, nickname, username) && (!wanted || WANTED[wanted]?.includes(status)),
    )

/** Turns it round when nobody says what is wanted; answers whether somebody follows the other now. */
export function follow(me: Member, id: string, on?: boolean) {
  const who = memberById(id) ?? refuse('用户不存在')
  if (who === me) refuse('不能关注自己')
  return mark(fansOf(who), me, on)
}
