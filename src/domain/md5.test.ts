import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { md5 } from './md5'

test.each([
  ['', 'd41d8cd98f00b204e9800998ecf8427e'],
  ['a', '0cc175b9c0f1b6a831c399e269772661'],
  ['abc', '900150983cd24fb0d6963f7d28e17f72'],
  ['message digest', 'f96b697d7cb7938d525a2f31aaf161d0'],
  ['abcdefghijklmnopqrstuvwxyz', 'c3fcd3d76192e4007dfb496cca67e13b'],
  ['1234567890'.repeat(8), '57edf4a22be3c955ac49da2e2107b67a'],
])('the sum of "%s"', (text, sum) => expect(md5(text)).toBe(sum))

test('texts of all lengths around a block, and of all alphabets', () => {
  for (let length = 0; length < 200; length++) {
    const text = '杭a州🦀é'
      .repeat(40)
      .slice(0, length)
      .replace(/[\ud800-\udbff]$/, '')
    expect(md5(text), text).toBe(createHash('md5').update(text).digest('hex'))
  }
})
