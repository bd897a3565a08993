import { expect, test } from 'vitest'
import { KIND } from '@/domain/product'
import { freightOf } from './delivery'

const packed = (weight: string, weight_fix: string, is_mail: number, number = 1) => ({
  product: { weight, weight_fix, is_mail },
  number,
})
test.each([
  ['something without a weight', [packed('', 'KG', 0)], 8],
  ['three of 400 grams', [packed('400', 'G', 0, 3)], 10],
  ['ten of 0.1 kilograms, which are one', [packed('0.1', 'KG', 0, 10)], 8],
  ['what the shop sends for free', [packed('12', 'KG', 1)], 0],
  ['something heavy for free beside something light', [packed('12', 'KG', 1), packed('200', 'G', 0)], 8],
])('%s costs so much to send', (_, goods, postage) => {
  expect(freightOf(undefined, KIND.ordinary, 'post', 87_99, goods)).toBe(postage * 100)
  expect(freightOf(undefined, KIND.ordinary, 'post', 88_00, goods)).toBe(0)
})
