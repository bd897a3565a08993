import { expect, test } from 'vitest'
import { combine, faultIn, newRow, rowTitle, type SkuRow, type SpecNode, specNode, tickedIn } from './sku-rows'

const node = (id: number, title: string, parent_id = 0, z: SpecNode[] = []) => ({
  ...specNode,
  id,
  title,
  parent_id,
  z,
})
/** 10 count: 11 fifteen, 12 thirty; 20 pack: 21 bag, 22 tin; 30 taste: 31 mint. */
const tea = node(1, '茶包', 0, [
  node(10, '数量', 1, [node(11, '15包', 10), node(12, '30包', 10)]),
  node(20, '包装', 1, [node(21, '纸袋', 20), node(22, '铁罐', 20)]),
  node(30, '口味', 1, [node(31, '薄荷', 30)]),
])

/** Ticks values one after the other, as a merchant does. Each row gets its key as a price when it is first seen without one. */
function tick(...steps: number[][]) {
  const gone = new Map<string, SkuRow>()
  return steps.reduce<SkuRow[]>((rows, ids) => {
    for (const row of rows) gone.set(row.iden, { ...row, price: row.price || row.iden })
    return combine(
      tickedIn(tea, ids),
      rows.map(({ iden }) => gone.get(iden)!),
      gone,
    )
  }, [])
}

test.each<[what: string, steps: number[][], rows: Record<string, string>]>([
  [
    'the last values change fastest',
    [[22, 12, 21, 11]],
    { '15包 ; 纸袋': '', '15包 ; 铁罐': '', '30包 ; 纸袋': '', '30包 ; 铁罐': '' },
  ],
  [
    'a further value leaves what is there',
    [
      [11, 21],
      [11, 21, 22],
    ],
    { '15包 ; 纸袋': '10:11@20:21', '15包 ; 铁罐': '' },
  ],
  [
    'something else to choose begins with one value',
    [
      [11, 12],
      [11, 12, 21],
    ],
    { '15包 ; 纸袋': '10:11', '30包 ; 纸袋': '10:12' },
  ],
  [
    'it goes again',
    [
      [11, 12],
      [11, 12, 21],
      [11, 12],
    ],
    { '15包': '10:11', '30包': '10:12' },
  ],
  [
    'in front of the rest, too',
    [
      [21, 22],
      [12, 21, 22],
    ],
    { '30包 ; 纸袋': '20:21', '30包 ; 铁罐': '20:22' },
  ],
  [
    'a slip of the finger is made good',
    [
      [11, 12, 21],
      [11, 21],
      [11, 12, 21],
    ],
    { '15包 ; 纸袋': '10:11@20:21', '30包 ; 纸袋': '10:12@20:21' },
  ],
  ['also with the last value', [[11], [], [11]], { '15包': '10:11' }],
  ['nothing ticked, no rows', [[11], []], {}],
])('%s', (_, steps, rows) =>
  expect(Object.fromEntries(tick(...steps).map((row) => [rowTitle(row), row.price]))).toEqual(rows),
)

test('a row keeps what it was stored with while its values stay, under their present names', () => {
  const stored = {
    ...newRow,
    0: '十五包',
    iden: '10:11',
    price: '39.90',
    id: 7,
    rating_json: { 2: { price: '35.00' } },
  }
  const [kept, other] = combine(tickedIn(tea, [11, 12]), [stored])
  expect(kept).toEqual({ ...stored, 0: '15包' })
  expect(other).toEqual({ ...newRow, 0: '30包', iden: '10:12' })
  // a member price belongs to the combination that it was made for
  expect(combine(tickedIn(tea, [11, 31]), [stored])).toEqual([
    { ...newRow, 0: '15包', 1: '薄荷', iden: '10:11@30:31', price: '39.90' },
  ])
})

test.each([
  [{}, undefined],
  [{ price: '0.00' }, 'price'],
  [{ price: '12.345' }, 'price'],
  [{ cost_price: '0' }, undefined],
  [{ cost_price: '' }, 'cost_price'],
  [{ stock: '1.5' }, 'stock'],
  [{ stock: '' }, 'stock'],
])('%o can be sold: %s', (typed, field) =>
  expect(faultIn([{ ...newRow, price: '12.50', cost_price: '8', stock: '0', ...typed }])?.field).toBe(field),
)
