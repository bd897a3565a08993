import { expect, test } from 'vitest'
import { friend } from '@/store/im'
import { byInitial, friendsCalled, initial } from './friends'

const friends = [
  { ...friend, im: 'u1', nickname: 'alice' },
  { ...friend, im: 'u2', username: 'Bob' },
  { ...friend, im: 'u3', nickname: '张三' },
  { ...friend, im: 'u4', nickname: '小王', remark: '阿强' },
  { ...friend, im: 'u5', nickname: '9号' },
]

test('friends stand under the first letter of the name that the user knows them by', () => {
  const groups = byInitial(friends).map(({ letter, rows }) => [letter, ...rows.map(({ im }) => im)])
  expect(groups).toEqual([
    ['A', 'u1', 'u4'],
    ['B', 'u2'],
    ['Z', 'u3'],
    ['#', 'u5'],
  ])
  expect(byInitial(friends.slice(0, 1)).map(({ letter }) => letter)).toEqual(['A'])
})

test.each([
  ['曾国强', 'Z'],
  ['重庆小面', 'Z'],
  ['万俟明', 'M'],
  ['外婆', 'W'],
  [' 匠人', 'J'],
  ['😀阿茶', '#'],
  ['', '#'],
])('%s is filed under %s', (name, letter) => expect(initial(name)).toBe(letter))

test('a search looks at every name and at the account, in any case', () => {
  const found = (text: string) => friendsCalled(text, friends).map(({ im }) => im)
  expect(found('AL')).toEqual(['u1'])
  expect(found('小王')).toEqual(['u4'])
  expect(found('U5')).toEqual(['u5'])
})
