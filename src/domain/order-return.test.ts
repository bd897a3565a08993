import { expect, test } from 'vitest'
import type { Status } from './order'
import { firstStep, goodsState, isReturnable, RETURN, returnInfo, returnSteps } from './order-return'
import { KIND } from './product'
import { shaped } from './record'

test.each<[string, number, Status, boolean]>([
  ['goods', KIND.ordinary, '已支付', true],
  ['goods of a group still forming', KIND.group, '拼团进行中', true],
  ['goods with only a deposit paid', KIND.presale, '已付定金', false],
  ['a code to redeem', KIND.pass, '已完成', true],
  ['a gift card', KIND.giftCard, '已完成', false],
  ['a home service', KIND.service, '已完成', false],
])('%s (%i, %s) can be given back: %s', (_, kind, status, yes) => {
  expect(isReturnable(kind, status)).toBe(yes)
})

test('goods that arrived come back before the money does', () => {
  const way = [firstStep(true, false)]
  const sides = ['merchant', 'buyer', 'merchant'] as const
  for (const side of sides) way.push(returnSteps(side, way.at(-1)!).find((code) => code !== RETURN.none)!)
  expect(way).toEqual([RETURN.asked, RETURN.allowed, RETURN.sentBack, RETURN.refunded])
  expect(returnSteps('merchant', RETURN.refunded)).toEqual([])
  expect(returnSteps('buyer', RETURN.refunded)).toEqual([])
  expect(returnSteps('merchant', firstStep(true, true))).toContain(RETURN.refunded)
})

test.each([
  ['已支付', RETURN.refundAsked, '未发货/仅退款'],
  ['已发货', RETURN.refundAsked, '未收到货/仅退款'],
  ['已完成', RETURN.asked, '已收到货/退货退款'],
  ['已取消', RETURN.refunded, '--'],
  ['', RETURN.allowed, '待退货/上传物流'],
])('goods of an order that is "%s", returned as far as %i, are %s', (order, status, text) => {
  expect(goodsState(shaped({ status, order_ar: order && { status: order } }, returnInfo))).toBe(text)
})
