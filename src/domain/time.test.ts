import { expect, test } from 'vitest'
import { timeText } from './time'

const at = new Date(2024, 2, 7, 9, 5, 3).getTime() / 1000

test.each([
  [at, undefined, '2024-03-07 09:05'],
  [String(at), 'mm月dd日 hh:MM:ss', '03月07日 09:05:03'],
  [0, undefined, ''],
  ['', undefined, ''],
  [undefined, undefined, ''],
])('%s as %s', (seconds, mask, text) => {
  expect(timeText(seconds, mask)).toBe(text)
})
