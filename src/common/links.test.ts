import { expect, test, vi } from 'vitest'
import { $uStore } from '@/store'
import { getImgUrl, gotoLink, unpack, urlParse } from './links'

const went = vi.hoisted(() => vi.fn())
vi.mock('@/engine', () => ({
  open: (address: string) => went('open', address),
  push: (path: string, query: object) => went('push', path, query),
}))
vi.mock('@/platform/device', () => ({ device: { call: (number: string) => went('call', number) } }))

test.each<[link: string, ...unknown[]]>([
  ['tel:400-800-8000:2', 'call', '400-800-8000'],
  ['https://a.cn/x?tel:1', 'push', '/pages/sub/webview/webview', { url: 'https://a.cn/x?tel:1' }],
  ['/pages/news/newsdetail/newsdetail?url=https://a.cn', 'open', '/pages/news/newsdetail/newsdetail?url=https://a.cn'],
])('the link %s leads where it says', (link, ...where) => {
  gotoLink(link)
  expect(went.mock.lastCall).toEqual(where)
})

test.each([
  ['/pages/x?id=5&name=%E8%8A%B1&empty=&rest=a=b', { id: '5', name: '花', rest: 'a' }],
  ['id=5&name=a', { name: 'a' }],
  ['?a=50%', { a: '50%' }],
])('the query of %s', (text, query) => expect(urlParse(text)).toEqual(query))

test.each([
  [
    { id: '1', scene: 'id=2&tshare=ann' },
    { id: '2', tshare: 'ann' },
  ],
  [{ scene: encodeURIComponent('id%3D2%26tshare%3Dann') }, { id: '2', tshare: 'ann' }],
  [
    { q: encodeURIComponent('https://a.cn/x?id=3&money=1.5'), scene: 'id=4' },
    { id: '4', money: '1.5' },
  ],
  [{ id: '1', scene: '100%' }, { id: '1' }],
])('a code with %o', (query, plain) => expect(unpack(query)).toEqual(plain))

test('pictures get the address under which they can be loaded', () => {
  $uStore('baseConfig.shop.wx_mobile_web', 'https://shop.cn')
  const standIn = getImgUrl('')
  expect(standIn).toBeTruthy()
  expect(
    ['null', undefined, 'uploads/a.png', '/api/resource/image/a.png', 'https://b.cn/api/ewm/1'].map(getImgUrl),
  ).toEqual([
    standIn,
    standIn,
    '/api/uploads/a.png',
    'https://shop.cn/api/resource/image/a.png',
    'https://b.cn/api/ewm/1',
  ])
})
