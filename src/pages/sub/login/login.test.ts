import { expect, test } from 'vitest'
import { wayBack } from './login'

test.each([
  ['/pages/shop/shopdetail/shopdetail?id=5&tshare=139', '/pages/shop/shopdetail/shopdetail?id=5&tshare=139'],
  ['/pages/sub/login/login?redirect=%2Fpages%2Fuser%2Fcoupon%2Fcoupon', '/pages/home/index/index'],
  ['/pages/user/bindPhone/bindPhone?redirect=x', '/pages/home/userinfo/userinfo'],
  ['https://example.com/pages/home/index/index', '/pages/home/index/index'],
  ['//example.com', '/pages/home/index/index'],
  ['/pages/user/share/share?tshare=139', '/pages/home/index/index'],
  ['/pages/user/share/share', '/pages/user/share/share'],
])('after signing in, %s leads to %s', (redirect, page) => {
  expect(wayBack(redirect)).toBe(page)
})
