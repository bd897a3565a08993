import { fen, yuan } from '@/domain/money'
import { type Member, memberById } from '~/accounts/members'
import { now } from '~/clock'
import { refuse } from '~/core'
import { newId } from '~/rows'

/** What a member owns, by the field of the record that shows it. */
export const FUNDS = {
  money: '余额',
  integral: '积分',
  amount: '佣金',
  supply: '供货款',
  wages: '工资',
  margin: '保证金',
  deposit: '股东押金',
  coin: '消费金',
  coin_storage: '储值金',
  gdsy_reward: '股东收益',
} as const
export type Fund = keyof typeof FUNDS

/**
 * Where value lies. `outside`: payment channels and banks; `income`: the platform's own; `points`: where points come
 * from and go to; `cards`: gift cards that are still unused. `held`: what has been paid for one order, packet or
 * withdrawal and belongs to nobody yet, by its id; points lie in an account of their own.
 */
export type Account = 'outside' | 'income' | 'points' | 'cards' | `${Fund | 'held' | 'heldPoints'} ${number}`
export const fundOf = ({ id }: { id: number }, fund: Fund): Account => `${fund} ${id}`
export const held = (id: number): Account => `held ${id}`
export const heldPoints = (id: number): Account => `heldPoints ${id}`

/** From one account to another of the same unit: whole cents, or hundredths of a point. Nothing at all may be moved. */
export interface Leg {
  from: Account
  to: Account
  amount: number
  /** What its owner reads, when the title of the entry doesn't fit. */
  title?: string
}
/** The way back. */
export const reversed = (legs: Leg[]): Leg[] => legs.map(({ from, to, amount }) => ({ from: to, to: from, amount }))

/** By what people look for in their cash flow. */
export type Cause = '商城购物' | '线下消费' | '提现' | '充值' | '退款' | '收入' | '转账' | '奖励' | '其他'
/** What the cash flow says about an entry. */
export interface About {
  title: string
  cause: Cause
  remark?: string
  /** The order that it is about. */
  order?: number
  /** The number that people see; an entry without one gets its own. */
  oid?: string
}
interface Entry extends About {
  key: string
  time: number
  legs: Leg[]
}

const entries = new Map<string, Entry>()
/** Of all accounts that aren't fields of a member. */
const balances = new Map<Account, number>()

const split = (account: Account) => account.split(' ') as [string, string?]
const isPoints = (account: Account) => /^(integral|points|heldPoints)\b/.test(account)
const canOwe = (account: Account) => ['outside', 'income', 'points'].includes(account)

/** The member and the fund that an account stands for; none for the house's. */
function purse(account: Account): [Member, Fund] | undefined {
  const [fund, id] = split(account)
  if (!(fund in FUNDS)) return
  return [memberById(id) ?? refuse('用户不存在'), fund as Fund]
}

/** What lies in an account, in cents or hundredths of a point. */
export function balance(account: Account): number {
  const [member, fund] = purse(account) ?? []
  return member && fund ? fen(member[fund]) : (balances.get(account) ?? 0)
}

/**
 * The only way in which money, points or any other fund changes hands: all legs or none. The key says what is booked,
 * such as `refund 123 1`, and counts once: answers false when that has happened before, and changes nothing. Refuses
 * when a member has too little.
 */
export function book(key: string, legs: Leg[], about: About): boolean {
  if (entries.has(key)) return false
  const after = new Map<Account, number>()
  const add = (account: Account, amount: number) =>
    after.set(account, (after.get(account) ?? balance(account)) + amount)
  for (const { from, to, amount } of legs) {
    if (!Number.isInteger(amount) || amount < 0 || isPoints(from) !== isPoints(to))
      throw new Error(`${key}: ${amount} can't go from ${from} to ${to}`)
    add(from, -amount)
    add(to, amount)
  }
  for (const [account, left] of after)
    if (left < 0 && !canOwe(account)) {
      const [, fund] = purse(account) ?? []
      if (fund) refuse(`${FUNDS[fund]}不足`)
      throw new Error(`${key}: ${account} has too little`)
    }
  for (const [account, left] of after) {
    const [member, fund] = purse(account) ?? []
    if (member && fund) member[fund] = yuan(left)
    else balances.set(account, left)
  }
  entries.set(key, {
    ...about,
    key,
    time: now(),
    legs: legs.filter(({ amount }) => amount),
    oid: about.oid ?? `${newId()}`,
  })
  return true
}
export const isBooked = (key: string) => entries.has(key)
