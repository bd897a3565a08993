import { expect, test } from 'vitest'
import { byKey, fromJson, maybe, same, shaped } from './record'

const user = { id: 0, name: '', vip: false, tags: [''], shop: { title: '' }, orders: [{ id: 0 }] }
const nobody = { id: 0, name: '', vip: false, tags: [], shop: { title: '' }, orders: [] }

test.each<[string, unknown, unknown]>([
  ['digit texts and numbers trade places', { id: '7', name: 8, vip: '1' }, { ...nobody, id: 7, name: '8', vip: true }],
  ['further fields pass', { id: 1, more: [null] }, { ...nobody, id: 1, more: [null] }],
  ['every value null', { id: null, name: null, vip: null, tags: null, shop: null, orders: null }, nobody],
  ['every type wrong', { id: [5], name: {}, vip: 'no', tags: {}, shop: [1], orders: 'x' }, nobody],
  ['numbers beyond all', { id: '1e999', name: '1e999' }, { ...nobody, name: '1e999' }],
  [
    'rows that are none',
    { tags: [1, null], orders: [null, 'x', [], { id: '3' }] },
    { ...nobody, tags: ['1', ''], orders: [{ id: 3 }] },
  ],
  ['a list for a record', [1, 2], nobody],
  ['nothing', undefined, nobody],
])('shaped: %s', (_, value, result) => {
  expect(shaped(value, user)).toEqual(result)
})

test('records by key', () => {
  expect(shaped({ a: { open: '1' }, b: null }, byKey({ open: 0 }))).toEqual({ a: { open: 1 }, b: { open: 0 } })
  expect(shaped([], byKey(''))).toEqual({})
})

test.each([[undefined], [null], [''], [[]], [{}], [false]])('%j is no record where there may be none', (value) => {
  expect(shaped({ apply: value }, { apply: maybe({ id: 0 }) })).toEqual({ apply: null })
})

test('a record that may be missing is shaped where there is one', () => {
  expect(shaped({ apply: { id: '4' } }, { apply: maybe({ id: 0, name: '' }) })).toEqual({ apply: { id: 4, name: '' } })
})

test('JSON text', () => {
  expect(fromJson('[{"id":"1"}]', [{ id: 0 }])).toEqual([{ id: 1 }])
  for (const broken of ['', '{', 'null', undefined]) expect(fromJson(broken, [{ id: 0 }])).toEqual([])
})

test('a key named like the prototype changes no record but its own', () => {
  const text = '{"__proto__":{"vip":true},"id":1}'
  expect(fromJson(text, { id: 0, vip: false }).vip).toBe(false)
  expect(fromJson(text, byKey({ vip: false })).vip).toBeUndefined()
  expect(({} as { vip?: boolean }).vip).toBeUndefined()
})

test('ids are the same as number and as text', () => {
  expect([same(7, '7'), same('7', '07'), same(undefined, undefined)]).toEqual([true, false, false])
})
