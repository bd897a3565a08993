import { type Member, memberById } from '~/accounts/members'
import { table } from '~/seed'

/** Who has asked whom to be friends, and whether it was granted (1). `remark` is what the first calls the second. */
const friendships = table('friends', { uid: 0, tid: 0, remark: '', types: 0 }).map((row, i) => ({ ...row, id: i + 1 }))

/** What others see of somebody in the messenger. */
const contact = (id: number) => {
  const { im, avatar, username, nickname } = memberById(id) as Member
  return { im, avatar, username, nickname }
}

export const friendsOf = (me: Member) =>
  friendships
    .filter(({ uid, tid, types }) => types && (uid === me.id || tid === me.id))
    .map(({ id, uid, tid, remark }) => ({
      ...contact(uid === me.id ? tid : uid),
      id,
      tid,
      remark: uid === me.id ? remark : '',
      is_disturb_t: 0,
      is_disturb_u: 0,
    }))

/** Those who have asked this member. */
export const askedOf = (me: Member) =>
  friendships
    .filter(({ tid, types }) => tid === me.id && !types)
    .map(({ id, uid, types }) => ({ ...contact(uid), id, uid, types }))
