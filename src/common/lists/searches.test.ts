import { expect, test } from 'vitest'
import { latest } from './searches'

test.each([
  ['a word searched for again', '草莓 蓝莓 草莓', '草莓 蓝莓'],
  ['nothing typed', ' 草莓', '草莓'],
  ['more than can be kept', [...'abcdefghijklmnopqrstuvwxyz'].join(' '), [...'abcdefghijklmnopqrst'].join(' ')],
])('%s', (_, words, kept) => {
  expect(latest(words.split(' ')).join(' ')).toBe(kept)
})
