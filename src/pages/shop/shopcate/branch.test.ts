import { expect, test } from 'vitest'
import { productCate } from '@/api/product'
import { shaped } from '@/domain/record'
import { branchOf } from './branch'

const tree = shaped(
  [
    { id: 1, z: [{ id: 11, z: [{ id: 111 }, { id: 112 }] }, { id: 12 }] },
    { id: 2, z: [{ id: 21 }, { id: 22, z: [{ id: 221 }] }] },
    { id: 3 },
  ],
  [productCate],
)

test.each([
  ['', [1, 11, 111]],
  [99, [1, 11, 111]],
  [2, [2, 21]],
  ['22', [2, 22, 221]],
  [112, [1, 11, 112]],
  [3, [3]],
])('opened with %j', (id, branch) => {
  expect(branchOf(tree, id).map((cate) => cate.id)).toEqual(branch)
})
