import { expect, test } from 'vitest'
import { getPage } from '@/api/page'
import { getProduct, type ProductOrder } from '@/api/product'
import { yuan } from '@/domain/money'
import { KIND, priceRange } from '@/domain/product'
import { join, members } from '~/accounts/members'
import { findRow } from '~/rows'
import { pickUp } from '~/test-phone'
import { details } from './details'
import { products } from './products'

type Wanted = Parameters<typeof getProduct.getProductList>[0]
const find = async (wanted: Wanted) => {
  const reply = await getProduct.getProductList({ page: 1, page_size: 400, ...wanted })
  return reply.code === 200 ? reply.result.data : []
}

test('products are found by category, merchant, kind and words, page by page', async () => {
  pickUp()
  const sheets = await find({ cate_id: 911 })
  expect((await find({ cate_id: 900 })).length).toBeGreaterThan(sheets.length)
  expect((await find({ cate_id: 911, sid: 4 })).length).toBeLessThan(sheets.length)
  expect((await find({ types: KIND.flashSale })).every(({ types }) => types === KIND.flashSale)).toBe(true)
  expect((await find({ title: '水龙头维修' })).map(({ title }) => title)).toContain('水龙头更换 厨房卫浴通用')
  expect(await find({ title: 'led' })).not.toEqual([])
  expect(await find({ title: '火箭' })).toEqual([])
  const pages = await Promise.all([1, 2, 3].map((page) => find({ cate_id: 911, page, page_size: 3 })))
  expect(pages.flat()).toEqual(sheets.slice(0, 9))
})

test.each<[ProductOrder, (row: Awaited<ReturnType<typeof find>>[number]) => number]>([
  ['price_asc', ({ price }) => Number(price)],
  ['price_desc', ({ price }) => -price],
  ['invent_sale_desc', ({ sale }) => -sale],
])('sorted by %s', async (order_sn, by) => {
  pickUp()
  const values = (await find({ order_sn })).map(by)
  expect(values).toEqual([...values].sort((a, b) => a - b))
})

test('a decorated page brings the products and merchants that it names', async () => {
  pickUp(members[0])
  const reply = await getPage.getPageModuleInfo({ iden: 'home3' })
  const blocks = reply.code === 200 ? reply.result.module : []
  const titles = blocks.filter(({ types }) => types === 'product').map(({ banner }) => banner.map(({ title }) => title))
  expect(titles[0]).toContain('空调清洗 挂机拆洗 高温蒸汽')
  expect(titles[1]).toHaveLength(3)
  expect((await getPage.getPageModuleInfo({ iden: 'nowhere' })).code).toBe(500)
})

test('members read their own price in lists, sorted by it; staff who look for a customer read everybody’s', async () => {
  const me = join({ rating: 3 })
  pickUp(me)
  const rows = await find({ order_sn: 'price_asc', page_size: 200 })
  const prices = rows.map(({ price }) => Number(price))
  expect(prices).toEqual([...prices].sort((a, b) => a - b))
  const { id, price } = rows.find((row) => row.price !== findRow(products, row.id).price)!
  const own = details(findRow(products, id), me)
  expect(price).toBe(yuan(priceRange(own, me.rating)[0]))
  const forAll = await find({ order_sn: 'price_asc', page_size: 200, is_operate: 1 })
  expect(forAll.find((row) => row.id === id)!.price).toBe(own.price)
})
