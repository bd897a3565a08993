import { afterEach, expect, test } from 'vitest'
import { userAddress } from '@/api/user'
import type { Fen } from '@/domain/money'
import { KIND } from '@/domain/product'
import { join, memberById } from '~/accounts/members'
import { moveClock } from '~/clock'
import { place } from '~/orders/placing'
import { customerOf, customersAt, follow, ranking, setLevel, sharedBy, traffic, viewersAt } from './tracking'
import { begin, goOn, stay } from './views'

const merchant = memberById(2)!
const LAMP = '2151'
afterEach(() => moveClock(0))

/** Somebody new who looks at a lamp that the merchant has shared. */
function visitor() {
  const who = join({ nickname: '沈青', tel: '15400009999' })
  begin(who, 'product', LAMP, merchant.username)
  return who
}

test('a visit stands on the board of whoever shared the link, and lasts as long as the phone is heard', () => {
  const before = traffic(merchant)
  const other = join({})
  const who = visitor()
  const { id } = begin(who, 'product', LAMP, merchant.username)! // phones tell of each view twice
  expect(traffic(merchant)).toMatchObject({ num_1: before.num_1 + 1, num_2: before.num_2 + 1 })
  const goesOn = () => goOn(who, 'product', LAMP, merchant.username)
  moveClock(10)
  goesOn()
  moveClock(20)
  expect(stay(who, String(id))).toBe(1)
  moveClock(80) // a minute of it on another page
  goesOn()
  expect(viewersAt(merchant, 'product', LAMP)[0]).toMatchObject({ uid: who.id, hit_num: 1, view_time_num: 30 })
  expect(ranking(merchant, 'last_time')[0]).toMatchObject({ uid: who.id, hit: 1 })
  expect(sharedBy(other, 'product')).toEqual([])
  expect(() => customerOf(other, who.id, 'product')).toThrow('内容不存在或已删除')
  expect(begin(merchant, 'product', LAMP, merchant.username)).toBeUndefined()
})

test('a customer begins with the first visit, among the others, and can be followed up by the sharer alone', () => {
  const { id: uid } = visitor()
  const found = customersAt(merchant, 4).find((one) => one.uid === uid)!
  const note = { follow_id: String(found.id), follow_time: '1700000000', content: '周六送到', custom_type: '' }
  expect(() => follow(join({}), note)).toThrow('内容不存在或已删除')
  expect(() => setLevel(merchant, found.id, 5)).toThrow('请选择客户类型')
  follow(merchant, { ...note, custom_type: '1' })
  follow(merchant, { ...note, follow_time: '1600000000', content: '先打电话' }) // written later, begun earlier
  const row = customersAt(merchant, 1).find((one) => one.uid === uid)
  expect(row?.log.map(({ content }) => content)).toEqual(['周六送到', '先打电话'])
})

test('a phone number is shown to the shop where its owner has ordered, and to nobody else', () => {
  const who = visitor()
  const friend = join({})
  begin(who, 'product', LAMP, friend.username)
  const seenBy = (sharer: typeof friend) => customerOf(sharer, who.id, 'product').custom_ar.tel
  expect(seenBy(merchant)).toBe('')
  const lines = [{ types: KIND.ordinary, title: '', number: 1, price: 100 as Fen }]
  for (const sid of [merchant.sid, 0]) // 0: from the platform itself
    place({ uid: who.id, sid, kind: KIND.ordinary, money: 100 as Fen, lines, to: userAddress })
  expect([merchant, friend].map(seenBy)).toEqual([who.tel, ''])
})
