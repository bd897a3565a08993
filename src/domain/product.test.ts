import { expect, test } from 'vitest'
import { fen } from './money'
import { KIND, priceRange, roughly, selectedSku, selectionOf, shopInfo, tagsOf, totalPrice, unitPrice } from './product'
import { shaped } from './record'

const value = (parent_id: string, sku_id: string) => ({ parent_id, sku_id, sku_title: sku_id })
const one = (id: number, iden: string, price: string, rating_json = {}) => ({ id, iden, price, rating_json, stock: 5 })
const suitcase = (fields = {}) =>
  shaped(
    {
      price: '399',
      attr: [{ info: [value('1', '10'), value('1', '11')] }, { info: [value('2', '20'), value('2', '21')] }],
      sku_json: [
        one(1, '1:10@2:20', '100', { 3: { price: '90' }, 2: { price: '0' } }),
        one(2, '1:11@2:20', '120'),
        one(3, '1:11@2:21', '150'),
      ],
      ...fields,
    },
    shopInfo,
  )
const stranger = { rating: 0, username: '' }

test('a selection names one SKU, and a SKU its selection, if it is still sold', () => {
  const product = suitcase()
  expect(selectionOf(product, 3)).toEqual({ 1: '11', 2: '21' })
  expect(selectionOf(product, 9)).toEqual({ 1: '10', 2: '20' })
  expect(selectedSku(product, { 1: '10', 2: '20' })?.id).toBe(1)
  expect(selectedSku(product, { 1: '11', 2: '21' })?.id).toBe(3)
  expect(selectedSku(product, { 1: '10', 2: '21' })).toBeUndefined()
})

test.each([
  ['its own price', {}, stranger, false, 100],
  ['the member price', {}, { rating: 3, username: 'a' }, false, 90],
  ['a member price of 0 does not count', {}, { rating: 2, username: 'a' }, false, 100],
  ['a group buys at tenths of the price', { types: KIND.group, group_discount: 8.5 }, stranger, true, 85],
  ['alone it costs the full price', { types: KIND.group, group_discount: 8.5 }, stranger, false, 100],
  ['what no group buys costs the full price there, too', { types: KIND.ordinary }, stranger, true, 100],
  [
    'the flash sale takes tenths too',
    { types: KIND.flashSale, discount_rob: 7 },
    { rating: 3, username: '' },
    false,
    63,
  ],
  ['points', { types: KIND.points, score_rob: '880' }, stranger, false, 880],
  [
    'what the starter has bargained for',
    { types: KIND.bargain, bargain_username: 'a', my_time2: 60, bargain_price1: '12.5' },
    { rating: 3, username: 'a' },
    false,
    12.5,
  ],
  [
    "a bargain is its starter's alone",
    { types: KIND.bargain, bargain_username: 'a', my_time2: 60, bargain_price1: '12.5' },
    stranger,
    false,
    100,
  ],
  [
    'a group purchase',
    { types: KIND.groupPurchase, group_buy: { price: '66' } },
    { rating: 3, username: 'a' },
    false,
    66,
  ],
  ['following a team purchase', { types: KIND.team, solitaire_price: '66' }, stranger, false, 66],
  [
    'leading a team purchase',
    { types: KIND.team, solitaire_price: '66', solitaire_is_regimental: 1 },
    stranger,
    false,
    399,
  ],
])('one piece: %s', (_, fields, buyer, asGroup, yuan) => {
  const product = suitcase(fields)
  expect(unitPrice(product, product.sku_json[0], buyer, asGroup)).toBe(fen(yuan))
})

test('from some pieces on each of them is cheaper', () => {
  const product = suitcase({ discount_number: 2, discount: 9 })
  const each = (number: number) => unitPrice(product, product.sku_json[0], stranger, false, number)
  expect([1, 2, 3].map(each)).toEqual([10000, 9000, 9000])
})

test('a product without SKUs costs what it says, a free one nothing', () => {
  const plain = suitcase({ sku_json: [] })
  expect(unitPrice(plain, undefined, stranger)).toBe(39900)
  expect(totalPrice(fen('19.99'), 3, KIND.ordinary)).toBe(5997)
  expect(totalPrice(fen('19.99'), 3, KIND.free)).toBe(0)
  expect(priceRange(plain, 3)).toEqual([39900, 39900])
})

test('the range is that of the prices which this member pays', () => {
  expect(priceRange(suitcase(), 0)).toEqual([10000, 15000])
  expect(priceRange(suitcase(), 3)).toEqual([9000, 15000])
  const same = suitcase({ sku_json: [one(1, '1:10', '100', { 3: { price: '90' } }), one(2, '1:11', '90')] })
  expect(priceRange(same, 3)).toEqual([9000, 9000])
})

test('units sold, roughly', () => {
  expect([0, 999, 1000, 9999, 10_000, 25_999].map(roughly)).toEqual(['0', '999', '1k+', '9k+', '1w+', '2w+'])
})

test('tags are words, or words with colours; a text that doesn’t parse has none', () => {
  expect(tagsOf({ tags: '["招牌",{"n":"微辣","c":"#d42d0a"}]' }).map(({ n, c }) => n + c)).toEqual([
    '招牌',
    '微辣#d42d0a',
  ])
  expect(tagsOf({ tags: '招牌' })).toEqual([])
})
