import { expect, test } from 'vitest'
import { says } from './search'

test.each([
  ['', true],
  ['  usb ', true],
  ['台灯 usb', true],
  ['台灯 吊灯', false],
])('who looks for "%s" finds a lamp: %s', (searched, isFound) => {
  expect(says(searched, 'USB 充电台灯', '暖光')).toBe(isFound)
})
