import { afterEach, expect, test, vi } from 'vitest'
import { getPage } from '@/api/page'
import { join } from '~/accounts/members'
import { DAY, moveClock } from '~/clock'
import { pickUp } from '~/test-phone'

afterEach(() => moveClock(0))

test('the wheel turns once a day, also when it brings nothing, and for no order without a payment', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  pickUp(join({}))
  const turn = async (con: '指定抽奖' | '支付后') => (await getPage.playTurntableInfo({ id: 1, con })).code
  expect([await turn('支付后'), await turn('指定抽奖'), await turn('指定抽奖')]).toEqual([500, 200, 500])
  moveClock(DAY)
  expect(await turn('指定抽奖')).toBe(200)
})
