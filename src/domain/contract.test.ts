import { expect, test } from 'vitest'
import { paymentOf, shortSum, validFrom } from './contract'
import { yuan } from './money'

const signed = (status: string, back = 0, oid = 7) => ({
  oid,
  order: { status, return_order: yuan(back), contract_time1: 0, pay_time: 1_790_000_000 },
})

test.each([
  [{ oid: 0, order: null }, '待生效', '----'],
  [{ oid: -1, order: null }, '已退款', '----'],
  [signed('未支付'), '一期款未支付', '----'],
  [signed('已取消'), '已取消', '----'],
  [signed('已付一期款'), '二期款未支付', '2026-09-21'],
  [signed('已付三期款'), '尾款未支付', '2026-09-21'],
  [signed('已完成'), '已结清', '2026-09-21'],
  [signed('已完成', 100), '已退款', '2026-09-21'],
  [signed('已支付', 100), '已结清', '2026-09-21'],
])('%j: %s, valid from %s', (contract, payment, from) => {
  expect([paymentOf(contract).text, validFrom(contract)]).toEqual([payment, from])
})

test.each([
  [9999, '9,999.00', ''],
  [12.5, '12.50', ''],
  [10_000, '1', '万'],
  [123_456, '12.3', '万'],
  [250_000_000, '2.5', '亿'],
])('%d yuan are %s%s', (money, figure, unit) => {
  expect(shortSum(yuan(money * 100))).toEqual([figure, unit])
})
