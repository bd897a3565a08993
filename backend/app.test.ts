import { expect, onTestFinished, test, vi } from 'vitest'
import * as $api from '@/api'
import type { Operation } from '@/api/request'
import { fen } from '@/domain/money'
import { type Member, members } from './accounts/members'
import { openSession } from './accounts/sessions'
import { products } from './catalogue/products'
import { areFriends } from './chat/friends'
import { workers } from './merchant/shops'
import { allOrders } from './orders/order'
import { auctionOf, goods, offer } from './promotions/auctions'
import { employeeOf } from './staff/roles'
import { pickUp } from './test-phone'

const groups = Object.values($api).filter((group) => typeof group === 'object')
const operations = groups.flatMap((group) => Object.entries(group) as [string, Operation][])

test('every operation answers, and none gives away a password or the key of somebody else', async () => {
  const error = vi.spyOn(console, 'error')
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const [me, ...others] = members
  const secrets = ['tavrin123', ...others.map(({ uid }) => openSession(uid))]
  for (const user of [undefined, me]) {
    for (const [name, operation] of operations) {
      pickUp(user) // anew: one of them signs out
      const reply = await operation({ id: 1, page: 1, page_size: 10 })
      expect(reply.code, name).not.toBe(0)
      const text = JSON.stringify(reply)
      expect(
        secrets.filter((secret) => text.includes(secret)),
        name,
      ).toEqual([])
    }
  }
  expect(error).not.toHaveBeenCalled()
})

/** Whose phone number somebody may read, and in which field. */
const KNOWN: ((me: Member, who: Member, field: string) => unknown)[] = [
  areFriends,
  (me, who) => me.tid === who.id, // who has brought them
  (_, who, field) => field.endsWith('tel') && workers.some(({ uid }) => uid === who.id),
  (_, who, field) => field === 'tel' && employeeOf(who), // who sells wants to be called
  (_, __, field) => field === 'rider_uid_tel',
  (_, __, field) => field === 'contacts_phone', // who puts up a notice wants to be called
  (_, __, field) => field === 'phone', // and so does whoever answers it
  (_, __, field) => field === 'mail_tel', // where second-hand things are fetched
  (_, __, field) => field.startsWith('wx_lx_'), // two who restock from each other pay outside the app
]

test('nobody learns the phone number of a stranger, even if that has no other name', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const [me, ...others] = members as [Member, ...Member[]]
  for (const one of others) {
    const { nickname } = one
    one.nickname = ''
    onTestFinished(() => void Object.assign(one, { nickname }))
  }
  const owners = new Map(others.map((one) => [one.tel, one]))
  const auction = goods[0]!
  offer(auctionOf(auction), others.find((one) => !KNOWN.some((may) => may(me, one, '')))!, fen('900'))
  const things = new Map<string, number>()
  for (const { types, id } of products) things.set(`product ${types}`, id)
  for (const { uid, kind, id } of allOrders()) if (uid === me.id) things.set(`order ${kind}`, id)
  const ids = [1, auction.id, ...things.values()]

  const told = new Set<string>()
  for (const [name, operation] of operations)
    for (const id of ids) {
      pickUp(me)
      const { code, result } = await operation({ id, page: 1, page_size: 100 })
      JSON.stringify(result, (field, value) => {
        for (const [number] of typeof value === 'string' ? value.matchAll(/1\d{10}/g) : []) {
          const who = owners.get(number)
          if (who && !KNOWN.some((may) => may(me, who, field))) told.add(`${name}: ${field}`)
        }
        return value
      })
      if (code === 200 || !String(result).includes('不存在')) break // another id would change nothing
    }
  expect([...told]).toEqual([])
})
