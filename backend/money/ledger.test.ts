import { expect, test } from 'vitest'
import { join } from '~/accounts/members'
import { readNotices } from '~/accounts/notices'
import { balance, book, fundOf, held, type Leg, movementsOf } from './ledger'

const about = { title: '测试', cause: '其他' } as const

test('an entry is booked whole, once, and never with what is not there', () => {
  const [me, friend] = [join({}), join({})]
  const [mine, theirs] = [fundOf(me, 'money'), fundOf(friend, 'money')]
  const give: Leg[] = [{ from: mine, to: theirs, amount: 100_01 }]
  expect(book('recharge', [{ from: 'outside', to: mine, amount: 150_00 }], about)).toBe(true)
  expect([book('gift', give, about), book('gift', give, about), book(['other', 'gift'], give, about)]).toEqual([
    true,
    false,
    false,
  ])
  expect([me.money, friend.money]).toEqual(['49.99', '100.01'])

  const back = { from: theirs, to: mine, amount: 1 }
  expect(() => book('too much', [back, ...give], about)).toThrow('余额不足')
  expect(() => book('from nothing', [back, { from: held(0), to: mine, amount: 1 }], about)).toThrow('too little')
  for (const leg of [
    { from: mine, to: fundOf(me, 'integral'), amount: 1 },
    { from: theirs, to: mine, amount: -1 },
    { from: mine, to: theirs, amount: 0.5 },
  ])
    expect(() => book('wrong', [leg], about)).toThrow("can't go")
  expect([balance(mine), balance(theirs)]).toEqual([49_99, 100_01])
})

test('the cash flow tells every change with what was there afterwards', () => {
  const me = join({})
  const [money, points] = [fundOf(me, 'money'), fundOf(me, 'integral')]
  book('a', [{ from: 'outside', to: money, amount: 80_00 }], { ...about, title: '充值' })
  const exchange: Leg[] = [
    { from: money, to: 'income', amount: 30_00 },
    { from: 'points', to: points, amount: 3000_00, title: '兑入' },
  ]
  book('b', exchange, { ...about, title: '兑出' })
  exchange.push({ from: money, to: 'income', amount: 1_00 }) // whoever has booked it goes on with the list
  expect(movementsOf(me).map(({ title, fund, amount, balance }) => [title, fund, amount, balance])).toEqual([
    ['兑出', 'money', -30_00, 50_00],
    ['兑入', 'integral', 3000_00, 3000_00],
    ['充值', 'money', 80_00, 80_00],
  ])
})

test('who gets something reads what for, as in the cash flow, also for two reasons at once', () => {
  const me = join({})
  const to = fundOf(me, 'amount')
  const legs: Leg[] = [
    { from: 'income', to, amount: 2_00, title: '团长分润' },
    { from: 'income', to, amount: 1_00, title: '区域奖励' },
    { from: 'income', to, amount: 0, title: '微店收益' }, // there was none
  ]
  book('shares', legs, { title: '订单收入', cause: '收入' })
  expect(readNotices(me, 4)[0]).toMatchObject({ title: '佣金到账 3.00 元', content: '团长分润、区域奖励' })
})
