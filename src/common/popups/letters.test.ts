import { expect, test } from 'vitest'
import { byLetter } from './letters'

test('rows stand under their letter in the order in which they came', () => {
  const names = ['shanghai', 'Beijing', '', 'anhui', 'shanxi', '101', 'élan']
  const groups = byLetter(names.map((pinyin) => ({ pinyin })))
  expect(groups.map(({ letter, rows }) => [letter, ...rows.map((row) => row.pinyin)])).toEqual([
    ['A', 'anhui'],
    ['B', 'Beijing'],
    ['S', 'shanghai', 'shanxi'],
    ['#', '', '101', 'élan'],
  ])
  expect(byLetter([{ pinyin: 'a' }]).at(-1)).toEqual({ letter: '#', rows: [] })
})
