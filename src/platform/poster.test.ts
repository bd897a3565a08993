import { expect, test } from 'vitest'
import { wrap } from './poster'

/** Ten columns; Chinese characters take two. */
const fits = (line: string) => line.replace(/[^ -~]/g, '__').length <= 10

test.each([
  ['无线耳机', ['无线耳机']],
  ['无线降噪耳机头戴', ['无线降噪耳', '机头戴']],
  ['耳机 Air Pro 3', ['耳机 Air ', 'Pro 3']],
  ['无线降噪耳机头戴式长续航', ['无线降噪耳', '机头戴式…']],
  ['', ['']],
])('%s', (text, rows) => {
  expect(wrap(text, 2, fits)).toEqual(rows)
})
