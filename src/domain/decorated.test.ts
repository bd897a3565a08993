import { expect, test } from 'vitest'
import { arrange, themeInfo } from './decorated'
import { shaped } from './record'

const sorted = (iden: string, module: object[]) =>
  arrange(shaped({ module: module.map((block) => ({ show: 1, ...block })) }, themeInfo), iden)
const kinds = (iden: string, ...module: object[]) => sorted(iden, module).moduleData.map(({ kind }) => kind)

const group = { types: 'product', links: 'group' }
const text = { types: 'text', title: '满减' }

test.each([
  [
    'pages with a place of their own for it',
    'home3',
    [{ types: 'menu' }, { types: 'payment' }, { types: 'topback' }],
    [],
  ],
  ['hidden ones', 'home3', [{ types: 'news', show: 0 }, { types: 'news' }], ['news']],
  ['a promotion', 'home3', [group], ['activity']],
  ['a promotion among jobs', 'job', [group], ['product']],
  ['text in the shop', 'dz_shop', [text, { types: 'text' }], ['text', 'text']],
  ['text on a themed page', 'weekend', [text, { types: 'text' }], ['line']],
  ['what a page does not know', 'trends', [{ types: 'news' }, { types: 'banner' }, { types: 'wechat' }], ['banner']],
])('%s', (_, iden, module, result) => {
  expect(kinds(iden, ...module)).toEqual(result)
})

test('of several menus the last one counts', () => {
  const { menuData } = sorted('home3', [
    { types: 'menu', id: 1 },
    { types: 'menu', id: 2, banner: [] },
  ])
  expect(menuData).toMatchObject({ id: 2, banner: [] })
})

test('slides are chosen by platform on the pages of the shop alone', () => {
  const introductions = [undefined, '["h5","app"]', '["h5","applet"]', '["app"']
  const module = [{ types: 'slides', banner: introductions.map((introduction, i) => ({ title: i, introduction })) }]
  const titles = (iden: string) => sorted(iden, module).carouselData.banner.map(({ title }) => title)
  expect(titles('home3')).toEqual(['0', '1'])
  expect(titles('market')).toEqual(['0', '1', '2', '3'])
})
