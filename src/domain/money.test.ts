import { expect, test } from 'vitest'
import { afterFees, amountIn, fen, isAmount, isPrice, yuan } from './money'

test('no cent is lost on the way there and back', () => {
  const lost = Array.from({ length: 200_000 }, (_, cents) => cents).filter((cents) => fen(yuan(cents)) !== cents)
  expect(lost).toEqual([])
})

test.each<[string | number, number]>([
  ['19.9', 1990],
  [19.989999999999998, 1999],
  ['-0.05', -5],
  ['', 0],
  ['面议', 0],
  ['1e999', 0],
])('%j yuan are %i cents', (amount, cents) => {
  expect(fen(amount)).toBe(cents)
})

test('amounts always show two decimals', () => {
  expect([0, 5, 1990, -5].map(yuan)).toEqual(['0.00', '0.05', '19.90', '-0.05'])
})

test('an amount that can be paid out is above nothing and has whole cents', () => {
  expect(['0', '0.00', '12.5', '1.005', '-0', ''].filter(isPrice)).toEqual(['0', '0.00', '12.5'])
  expect(['0.01', '100', 5.5].map(isAmount)).toEqual([true, true, true])
  expect(['', '0', '0.00', '-50', '1.005', '1e3', '１', ' 5'].filter(isAmount)).toEqual([])
  expect(yuan(afterFees(fen(100), 6, 0))).toBe('99.40')
})

test.each([
  ['128.5', '128.5'],
  ['12.', '12.'],
  ['-50', '50'],
  ['￥1,280.50 元', '1280.50'],
  ['1.005', '1.00'],
  ['1.2.3', '1.2'],
  ['。5', '0.5'],
  ['1e3', '13'],
])('of %j a field for amounts keeps %j', (typed, kept) => {
  expect(amountIn(typed)).toBe(kept)
})
