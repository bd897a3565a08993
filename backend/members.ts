import { createHash } from 'node:crypto'
import type { userInfo } from '@/api/user'
import { table } from './seed'

/** The account behind a user record. */
export type Member = typeof userInfo & { password: string; payPassword: string }

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

const people = table('people')
export const members: Member[] = people.map((person, i) => ({
  ...({} as typeof userInfo),
  id: Number(person.id),
  uid: md5(`uid ${person.id}`),
  user_key: md5(`key ${person.id}`), // follows from the account, so a session outlives a restart
  username: ['13800138000', '13900139000'][i] ?? person.username!,
  nickname: person.nickname!,
  avatar: person.avatar!,
  sex: Number(person.sex),
  tel: ['13800138000', '13900139000'][i] ?? person.username!,
  im: `u${person.id}`,
  rating: Number(person.rating),
  rating_cn: person.rating_cn!,
  password: 'tavrin123',
  payPassword: '123456',
}))
export const memberOf = (uid: string) => members.find((member) => member.uid === uid)
