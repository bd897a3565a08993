import { expect, test } from 'vitest'
import type { Said } from '@/platform/messaging'
import { decodeText, getMessageForShow } from './chat-texts'

test.each([
  ['早[太阳]吃了吗', '早 /emoji/sun.svg 吃了吗'],
  ['[赞][赞]', '/emoji/good.svg /emoji/good.svg'],
  ['[通知]今晚停水', '[ 通知]今晚停水'],
  ['[[赞]', '[ /emoji/good.svg'],
  ['数组 a[0', '数组 a[0'],
])('the faces in %s', (text, parts) => {
  const read = decodeText({ text }).map((part) => (part.name === 'img' ? part.src : part.text))
  expect(read.join(' ')).toBe(parts)
})

const custom = (data: string) => ({
  type: 'custom',
  payload: { data, description: '小满领取了阿茶的红包', extension: '' },
})
test.each([
  [{ type: 'text', payload: { text: '在吗' } }, '在吗'],
  [{ ...custom('userred'), isRevoked: true }, '撤回了一条消息'],
  [custom('userred'), '[红包来啦]'],
  [custom('tip_custom'), '小满领取了阿茶的红包'],
  [custom('constructor'), '在吗'],
])('the summary of %o', (message, summary) =>
  expect(getMessageForShow({ isRevoked: false, messageForShow: '在吗', ...message } as Said)).toBe(summary),
)
