import { expect, test } from 'vitest'
import { memberById } from '~/accounts/members'
import { saveInfo, setInsurance } from './shop-info'
import { ownShop } from './shops'

const merchant = memberById(2)!
const shop = ownShop(merchant)

test('a merchant changes what the form shows, and nothing else of the record', () => {
  const { id, collect_number, receiving_number } = shop
  const form = {
    shop_title: '老岳修理铺',
    label: '随叫随到@送货上门',
    id: '1',
    collect_number: '1',
    receiving_number: '999',
  }
  saveInfo(merchant, form)
  const now = { shop_title: '老岳修理铺', shop_recommend: '随叫随到@送货上门', id, collect_number, receiving_number }
  expect(shop).toMatchObject(now)
})

test('a shop keeps its place on the map until it moves to another district', () => {
  const { shop_latitude } = shop
  const move = (shop_area: string, shop_town: string) =>
    saveInfo(merchant, { shop_province: '浙江省', shop_city: '杭州市', shop_area, shop_town, label: '' } as {
      label: string
    })
  move('拱墅区', '小河街道')
  expect(shop.shop_latitude).toBe(shop_latitude)
  move('西湖区', '')
  expect(shop.shop_latitude).not.toBe(shop_latitude)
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
