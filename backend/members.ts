import { createHash } from 'node:crypto'
import { userInfo } from '@/api/user'
import { empty } from '@/domain/record'
import { newId, own } from './rows'
import { table } from './seed'

/** The user record of an account, without its signing key. */
export type Member = typeof userInfo

const md5 = (text: string) => createHash('md5').update(text).digest('hex')
const uidOf = (id: number) => md5(`uid ${id}`)
/** What an account signs with. It follows from the account, so that a session outlives a restart. */
export const keyOf = (member: Member) => md5(`key ${member.id}`)

const DEMO: Record<number, Partial<Member>> = {
  1: { username: '13800138000', tel: '13800138000' },
  2: { username: '13900139000', tel: '13900139000' },
}

export const members: Member[] = table('people', { ...userInfo, birthday: '' }).map((person) => ({
  ...person,
  uid: uidOf(person.id),
  birthday: Date.parse(person.birthday) / 1000,
  tel: person.username,
  im: `u${person.id}`,
  ...DEMO[person.id],
}))

export const memberOf = (uid: string) => members.find((member) => member.uid === uid)
export const byName = (username: string) => members.find((member) => username && member.username === username)

export const passwords = own((member) => ({
  login: member.id < 100 ? 'tavrin123' : '',
  pay: member.id < 100 ? '123456' : '',
}))

/** A new account. */
export function join(fields: Partial<Member>): Member {
  const id = newId()
  const member = { ...empty(userInfo), id, uid: uidOf(id), im: `u${id}`, rating: 1, rating_cn: '普通会员', ...fields }
  members.push(member)
  return member
}
