import { expect, onTestFinished, test } from 'vitest'
import { findRow } from '~/rows'
import { details } from './details'
import { listed } from './listings'
import { attributes, products, skus } from './products'

test('a specification may have a "+" in its name and another before what it costs more', () => {
  const laptop = findRow(products, 2140)
  expect(skus(laptop).map(({ 0: name, price }) => [name, price])).toEqual([
    ['16GB+512GB', '4299.00'],
    ['32GB+1TB', '5099.00'],
  ])
})

test('every value that can be chosen has a name', () => {
  const nameless = products.filter((product) =>
    attributes(product).some(({ info }) => info.some(({ sku_title }) => !sku_title)),
  )
  expect(nameless.map(({ id }) => id)).toEqual([])
})

test('a promotion is sold out with its product, whatever was put aside for it', () => {
  const [group, own] = [findRow(products, 3012), findRow(products, 2197)]
  const { stock } = own
  onTestFinished(() => void Object.assign(own, { stock }))
  own.stock = 0
  expect(details(group)).toMatchObject({ stock: 0, sku_json: [{ stock: 0 }] })
  expect(listed(group), 'in lists, too').toMatchObject({ stock: 0 })
})
