import { expect, test } from 'vitest'
import { KINDS, keptOf, pageOf } from './kinds'

const kind = (name: string) => KINDS.find((one) => one.name === name)!

test.each([
  ['同城信息', { piclink: '["a.webp","b.webp"]' }, ['a.webp', 'b.webp'], ''],
  ['同城信息', { piclink: 'a.webp' }, [], ''], // no JSON
  ['同城信息', { piclink: '{"a":1}' }, [], ''],
  ['素材库', { piclink: '["a.webp"]', types: '1', video: 'v.mp4' }, [], 'v.mp4'],
  ['素材库', { piclink: '["a.webp"]', types: '0', video: 'v.mp4' }, ['a.webp'], ''],
  ['圈子动态', { piclink: 'a.webp@b.webp', types: 1 }, ['a.webp', 'b.webp'], ''], // of the circle
  ['圈子动态', { piclink: '' }, [], ''],
])('%s with %j', (name, row, pictures, video) => {
  expect(keptOf(kind(name), row)).toMatchObject({ pictures, video })
})

test.each([
  ['with people who come to customers', { receiving_number: 38 }, '/pages/made/supplier/supplier'],
  ['with takeaway', { shop_is_rider: 1 }, '/pages/supplier/takeaway/takeaway_shop'],
  ['with goods', {}, '/pages/shop/supplier/supplier'],
])('a merchant %s has a page of its own kind', (_, row, page) => {
  const merchant = kind('机构')
  expect(pageOf(merchant, keptOf(merchant, row))).toBe(page)
})
