import { afterEach, expect, test } from 'vitest'
import { join } from '~/accounts/members'
import { readNotices } from '~/accounts/notices'
import { catchUp } from '~/alarms'
import { moveClock } from '~/clock'
import { flashSales, remind } from './flash-sales'

afterEach(() => moveClock(0))

test('whoever wants to be reminded of a sale is told once, when it begins', () => {
  const me = join({})
  const [running, next, later] = flashSales(me) as [Sale, Sale, Sale]
  expect(() => remind(me, String(running.id))).toThrow('活动已开始')
  for (const sale of [next, next, next, later, later]) remind(me, String(sale.id)) // on, off, on; on, off
  expect(flashSales(me).map(({ is_notice }) => is_notice)).toEqual([0, 1, 0, 0])
  moveClock(later.distance_begin_time + 1)
  catchUp()
  expect(readNotices(me, 2).map(({ content }) => content)).toEqual([next.product.title])
  expect(flashSales(me).some(({ is_notice }) => is_notice)).toBe(false)
})
type Sale = ReturnType<typeof flashSales>[number]
