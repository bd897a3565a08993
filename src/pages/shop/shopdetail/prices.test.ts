import { expect, test } from 'vitest'
import type { Yuan } from '@/domain/money'
import { KIND, shopInfo } from '@/domain/product'
import { shaped } from '@/domain/record'
import { postedPrices } from './prices'

const sku = (price: string) => ({ price, rating_json: { 3: { price: '9.90' } } })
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
  const posted = postedPrices(product, { together: '' as Yuan, bid: '' as Yuan, points: '积分' })
  expect(posted).toMatchObject(prices)
  expect('top_price' in posted && 'market_price' in posted).toBe(false)
})
