import { expect, test } from 'vitest'
import { supplyTitleOf, titleOf } from './traces'

test.each([
  ['', '您的快件已签收，签收人：本人', '已签收'],
  ['', '快件已由菜鸟驿站代签收', '已签收'],
  ['', '快件正在派送，请准备签收', '配送中'],
  ['', '派送不成功，收件人拒绝签收', '配送中'],
  ['', '已到达杭州转运中心', '配送中'],
  ['202', '快递员正在派件，签收前请检查外包装', '配送中'],
  ['304', '已放在门口', '已签收'],
  ['3', '妥投', '已签收'],
  ['406', '退货签收', '配送中'],
])('a message with the code "%s": %s', (Action, AcceptStation, title) => {
  expect(titleOf({ Action, AcceptStation })).toBe(title)
})

test.each([
  ['包裹已打包，已发出', '已打包'],
  ['已签收，感谢使用', '已签收'],
  ['运输途中', '配送中'],
])('of the supply chain: %s', (message, title) => expect(supplyTitleOf(message)).toBe(title))
