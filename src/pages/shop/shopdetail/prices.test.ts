import { expect, test } from 'vitest'
import type { Yuan } from '@/domain/money'
import { KIND, shopInfo } from '@/domain/product'
import { shaped } from '@/domain/record'
import { headPrice, postedPrices } from './prices'

const sku = (price: string) => ({ price, rating_json: { 3: { price: '9.90' } } })
const told = { together: '' as Yuan, bid: '' as Yuan }
test.each([
  ['an ordinary thing', { types: 0 }, { price: '89.00', market_price: '129.00' }],
  [
    'several prices',
    { types: 0, sku_id: '7', sku_json: [sku('89'), sku('99')] },
    { price: '89.00', top_price: '99.00' },
  ],
  ['a flash sale', { types: KIND.flashSale, activity: { limited_price: '69.00' } }, { price: '69.00' }],
  ['points', { types: KIND.points, score_rob: '800.00' }, { said: '800积分' }],
  ['a group', { types: KIND.group, group_discount: 8 }, { price: '71.20' }],
  ['a team', { types: KIND.team, solitaire_price: '38.80' }, { price: '38.80' }],
  ['a free thing', { types: KIND.free }, { said: '零元购￥0.00', market_price: '89.00' }],
])('a poster of %s names what everybody pays', (_, fields, prices) => {
  const product = shaped(
    { price: '89.00', market_price: '129.00', sku_id: '0', sku_json: [sku('89')], ...fields },
    shopInfo,
  )
  const posted = postedPrices(product, told, '积分')
  expect(posted).toMatchObject(prices)
  expect('top_price' in posted && 'market_price' in posted).toBe(false)
})

test.each([
  ['an ordinary thing at the price for whoever asks', { types: 0 }, '80.00'],
  ['a group', { types: KIND.group, group_discount: 8 }, '64.00'],
  ['a flash sale', { types: KIND.flashSale, activity: { limited_price: '69.00' } }, '69.00'],
  ['no money where points are wanted', { types: KIND.points, score_rob: '800.00' }, ''],
])('the head of the page names %s', (_, fields, price) => {
  expect(headPrice(shaped({ price: '89.00', ...fields }, shopInfo), '80.00' as Yuan, told)).toBe(price)
})
