import { expect, test } from 'vitest'
import { memberById } from '~/accounts/members'
import { products } from '~/catalogue/products'
import { addCategory, editCategory, isWithin, ownTree, removeCategory, shopCategories } from './shop-categories'

const merchant = memberById(2)!
const form = (title: string, parent_id = 0) => ({ title, parent_id: String(parent_id), sort: '', piclink: '' })
const made = (title: string, parent_id = 0) => {
  addCategory(merchant, form(title, parent_id))
  return shopCategories.at(-1)!.id
}
const titles = () => ownTree(merchant).map(({ title }) => title)

test('of equal rank the newer comes last, and a lower number first', () => {
  const id = String(made('雨季急修'))
  expect(titles().at(-1)).toBe('雨季急修')
  editCategory(merchant, { ...form('雨季急修'), id, sort: '1' } as { id: string })
  expect(titles()[0]).toBe('雨季急修')
})

test('a category keeps to its shop and to three levels, and a refused change leaves it as it was', () => {
  const first = made('旧物新修')
  const second = made('灯具', first)
  const third = made('台灯', second)
  const theirs = shopCategories.find(({ sid }) => sid !== merchant.sid)!
  const move = (id: number, to: number) => () => editCategory(merchant, { ...form('搬走', to), id: String(id) })
  for (const wrong of [move(first, second), move(second, third), move(second, theirs.id), move(theirs.id, 0)])
    expect(wrong).toThrow()
  expect(() => addCategory(merchant, form('灯罩', third))).toThrow()
  expect(shopCategories.filter(({ title }) => title === '搬走')).toEqual([])
})

test('what was in a removed category is in the one above it', () => {
  const first = made('门窗')
  const second = made('纱窗', first)
  const product = products.find(({ sid }) => sid === merchant.sid)!
  product.shop_cate_id = second
  expect(() => removeCategory(merchant, String(first))).toThrow('子分类')
  removeCategory(merchant, String(second))
  expect(isWithin(product, first)).toBe(true)
})
