import { expect, test } from 'vitest'
import { toldOf } from './gift'

const NOW = 1000
test.each([
  ['its giver, not sent', 2, { status: 0 }, '未发起赠送'],
  ['its giver, in time', 2, { status: 1, gift_time: 1001 }, '等待好友领取'],
  ['its giver, too late', 2, { status: 1, gift_time: 999 }, '赠送时效已过期'],
  ['its giver, taken', 2, { status: 2 }, '已被好友领取'],
  ['a friend, not sent', 7, { status: 0 }, undefined],
  ['a friend, in time', 7, { status: 1, gift_time: 1001 }, '立即领取'],
  ['a friend, too late', 7, { status: 1, gift_time: 999 }, '赠送时效已过期'],
  ['a friend, taken', 7, { status: 2 }, '已被领取'],
  ['a friend who has had one', 7, { status: 1, gift_time: 1001, is_lq: true }, '您已领取过优惠券了哦'],
  ['a visitor', 0, { status: 1, gift_time: 1001 }, undefined],
])('a gift coupon, seen by %s', (_, viewer, gift, said) => {
  const told = toldOf({ uid: 2, gift_time: 0, is_lq: false, ...gift }, viewer, NOW)
  expect(told?.open ? '立即领取' : told?.text).toBe(said)
})
