import { expect, test } from 'vitest'
import { HOME } from '@/common/links'
import { pageIn } from './scanned'

const card = '/pages/chat/wechat/usercard?id=u7&from=ewm'

test.each([
  [`https://shop.cn/m${card}`, card],
  [card, card],
  ['https://shop.cn/m/pages/supplier/transaction/transaction?id=3', '/pages/supplier/transaction/transaction?id=3'],
  ['https://shop.cn/m/', HOME],
  [`https://shop.cn/mall${card}`, undefined],
  [`https://evil.cn${card}`, undefined],
  [`https://evil.cn/?https://shop.cn/m${card}`, undefined],
  ['/pages/user/wallet', undefined],
  ['6901234567892', undefined],
])('the code %s leads to %s', (code, page) => expect(pageIn(code, 'https://shop.cn/m')).toBe(page))

test('without an address of the shop no web address is its own', () =>
  expect(pageIn(`https://shop.cn${card}`, '')).toBeUndefined())
