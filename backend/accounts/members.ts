import { createHash, randomUUID } from 'node:crypto'
import { userInfo } from '@/api/user'
import { yuan } from '@/domain/money'
import { hiddenNumber, isMobile, type profile } from '@/domain/person'
import { empty } from '@/domain/record'
import { DAY, HOUR, now } from '~/clock'
import { newId, perMember } from '~/rows'
import { table } from '~/seed'

/** An account. Its signing keys and passwords are kept apart, so that no answer can give them away by accident. */
export type Member = typeof userInfo

/** The two demo members: a shopper, and one who holds every role. */
const DEMO: Record<number, Partial<Member>> = {
  1: {
    username: '13800138000',
    tel: '13800138000',
    tid: 3,
  },
  2: {
    username: '13900139000',
    tel: '13900139000',
    tid: 3,
    name: '岳长河',
    rz_tel: '13900139000',
    card: '330199197811030015',
    wechat: 'yue-weixiu',
    authorization_unit: '老岳维修',
    authorization_name: '岳长河',
    company_im: 'c10',
    is_supplier: 1,
    is_voice: 1,
    is_rider: 1,
    is_rider_work: 1,
    is_receiving: 1,
    mention_id: 1,
    is_shareholder: 1,
    is_operate_staff: 1,
    is_staff: 1,
    is_company: 1,
    is_agent: 1,
    is_contract: 1,
    is_live: 1,
  },
  // neighbours who are asked for something
  4: { is_supplier: 1, is_voice: 1, is_live: 1 },
  6: { is_receiving: 2 },
  49: { is_operate_staff: 1 },
}

export const members: Member[] = table('people', { ...userInfo, birthday: '' }).map((person) => ({
  ...person,
  uid: createHash('md5').update(`uid ${person.id}`).digest('hex'),
  birthday: Date.parse(person.birthday) / 1000,
  tel: person.username,
  im: `u${person.id}`,
  money: yuan(0),
  integral: yuan(0),
  is_friends: 1,
  is_applets_login: 1,
  upgrade_time: person.rating > 1 ? now() - 40 * DAY : 0,
  tid: Math.floor(person.id / 6), // everybody has brought six others
  ...DEMO[person.id],
}))

/** The two whom anybody can be: they have done something of all that there is. */
export const isDemo = ({ id }: Pick<Member, 'id'>) => id === 1 || id === 2
/** Those who were here before anybody came to look. */
export const isNeighbour = ({ id }: Pick<Member, 'id'>) => id > 0 && id <= 60

/** Somebody without an account, who buys something all the same. */
export const guest: Member = { ...empty(userInfo), rating: 1 }

/** What others see of somebody. */
export const profileOf = ({ avatar, nickname, username }: Member): typeof profile => ({ avatar, nickname, username })
/** The same in lists that everybody reads, where it tells nobody's phone number. */
export const publicProfileOf = ({ avatar = '', nickname = '', username = '' }: Partial<Member> = {}) => ({
  avatar,
  nickname: hiddenNumber(nickname),
  username: hiddenNumber(username),
})

export const memberOf = (uid: string) => members.find((member) => member.uid === uid)
export const memberById = (id: unknown) => members.find((member) => id && String(member.id) === String(id))
/** Whom a shared link names. */
export const byUsername = (name: string) => members.find(({ username }) => name && username === name)
/** Who wants in: a mobile number is that of its present owner, whoever has had it before. */
export const byAccount = (name: string) => (isMobile(name) ? members.find(({ tel }) => tel === name) : byUsername(name))

export const passwords = perMember((me) =>
  isNeighbour(me) ? { login: 'tavrin123', pay: '123456' } : { login: '', pay: '' },
)
/** When an account was opened; the last of the tables only an hour ago. */
export const joined = perMember((me) => now() - (isNeighbour(me) ? (61 - me.id) ** 2 * HOUR : 0))

/** When somebody has named who brought them; 0 for those who were brought when they joined. */
export const referred = perMember(() => ({ time: 0 }))

/** What friends see above somebody's moments. */
export const moments = perMember(() => ({ friend_background: '' }))

/** Opens an account. One without a user name, or with one that is taken, gets a name that nobody has. */
export function join({ username = '', ...fields }: Partial<Member>): Member {
  const id = newId()
  const member: Member = {
    ...empty(userInfo),
    id,
    uid: randomUUID().replaceAll('-', ''),
    username: username && !byUsername(username) ? username : `user${id}`,
    im: `u${id}`,
    rating: 1,
    rating_cn: '普通会员',
    money: yuan(0),
    integral: yuan(0),
    is_friends: 1,
    tid: 0,
    ...fields,
  }
  members.push(member)
  joined(member)
  return member
}

/** Those whom somebody has brought, and those whom these have brought in turn. */
export const broughtBy = (me: Member) => members.filter(({ tid }) => tid === me.id)
export const teamOf = (me: Member): Member[] => broughtBy(me).flatMap((member) => [member, ...teamOf(member)])
