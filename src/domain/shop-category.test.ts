import { expect, test } from 'vitest'
import { categoryIn, parentsFor } from './shop-category'

interface Category {
  id: number
  z: Category[]
}
const of = (id: number, ...z: Category[]): Category => ({ id, z })
const tree = [of(1, of(11, of(111)), of(12)), of(2, of(21)), of(3)]
const ids = (all: Category[]): number[] => all.flatMap(({ id, z }) => [id, ...ids(z)])

test.each([
  ['a new one, on the first two levels', 0, [1, 11, 12, 2, 21, 3]],
  ['one that holds nothing, not below itself', 12, [1, 11, 2, 21, 3]],
  ['one that holds a level, below the first level alone', 11, [1, 2, 3]],
  ['one that holds two levels, nowhere', 1, []],
])('%s', (_, id, parents) => expect(ids(parentsFor(tree, categoryIn(tree, id)))).toEqual(parents))
