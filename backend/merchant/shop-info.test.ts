import { expect, test } from 'vitest'
import { memberById } from '~/accounts/members'
import { saveInfo, setInsurance } from './shop-info'
import { ownShop } from './shops'

const merchant = memberById(2)!
const shop = ownShop(merchant)

test('a merchant changes what the form shows, and nothing else of the record', () => {
  const { id, shop_score, shop_sale } = shop
  const form = { shop_title: '老岳修理铺', label: '随叫随到@送货上门', id: '1', shop_score: '1', shop_sale: '99999' }
  saveInfo(merchant, form)
  const now = { shop_title: '老岳修理铺', shop_recommend: '随叫随到@送货上门', id, shop_score, shop_sale }
  expect(shop).toMatchObject(now)
})

test('insurance costs whole cents, or is not offered', () => {
  for (const [typed, fee] of [
    ['4.5', '4.50'],
    ['0', '0.00'],
  ] as const) {
    setInsurance(merchant, typed)
    expect(shop.bx_fee).toBe(fee)
  }
  for (const wrong of ['', '-1', '1.234', '三元']) expect(() => setInsurance(merchant, wrong)).toThrow('金额')
  expect(shop.bx_fee).toBe('0.00')
})
