import { expect, test } from 'vitest'
import { FIELD, isWanted, promptOf, valueText } from './fields'

test.each([
  { types: FIELD.line, default: '', prompt: '请输入车位' },
  { types: FIELD.region, default: '', prompt: '请选择车位' },
  { types: FIELD.one, default: '几个', prompt: '几个' },
  { types: 99, default: '', prompt: '请输入车位', nobody: true }, // a kind that came later
])('a field of the kind $types asks $prompt', ({ prompt, nobody = false, ...field }) => {
  expect(promptOf({ ...field, title: '车位' })).toBe(prompt)
  expect(isWanted({ ...field, is_verification: 1 })).toBe(!nobody)
  expect(isWanted({ ...field, is_verification: 0 })).toBe(false)
})

test('a moment that nobody has chosen says nothing', () => {
  expect(['', '0'].map((value) => valueText({ types: FIELD.time, value }))).toEqual(['', ''])
})
