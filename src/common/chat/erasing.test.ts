import { expect, test } from 'vitest'
import { erased } from './erasing'

test.each([
  ['a face', '好[微笑]', '好'],
  ['only the last face', '[微笑][微笑]', '[微笑]'],
  ['a bracket that ends no face', '[第一]', '[第一'],
  ['a character that counts as two', '好😀', '好'],
  ['nothing', '', ''],
])('the delete key takes %s', (_, text, left) => {
  expect(text.slice(0, text.length - erased(text))).toBe(left)
})
