import { expect, test } from 'vitest'
import { transferOrder } from '@/api/chat'
import { packetState } from './states'

const ME = 7
const draw = (uid: number) => ({ ...transferOrder.order_list[0]!, uid })

test.each([
  ['is not known yet', undefined, '领取红包', false],
  ['waits for one person', { status: 0 }, '领取红包', false],
  ['was taken by that person', { status: 1 }, '已领取', true],
  ['has expired', { status: 2 }, '已过期', true],
  ['waits for a group', { status: 4, order_list: [] }, '领取红包', false],
  ['was taken by others', { status: 4, order_list: [draw(1)] }, '领取红包', false],
  ['was taken by the user, too', { status: 4, order_list: [draw(1), draw(ME)] }, '已领取', true],
  ['is empty', { status: 4, order_list: [draw(1), draw(2), draw(3)] }, '已领完', true],
  ['has gone back in part', { status: 4, refund: 1, order_list: [draw(1)] }, '已过期', true],
  ['has gone back after the user had taken some', { status: 4, refund: 1, order_list: [draw(ME)] }, '已领取', true],
])('a red packet that %s', (_, order, text, spent) => {
  expect(packetState(order && { ...transferOrder, number: 3, ...order }, ME)).toEqual({ text, spent })
})
