import { expect, test } from 'vitest'
import { productAdPage } from '@/api/product'
import { shaped } from '@/domain/record'
import { withAdverts } from './adverts'

const numbered = (key: string, count: number) => Array.from({ length: count }, (_, i) => ({ [key]: i + 1 }))

test.each([
  ['nothing between', 4, {}, '1 2 3 4'],
  ['a video after every third product', 7, { video_num: 3, video_nums: 1 }, '1 2 3 v1 4 5 6 v2 7'],
  ['videos in pairs', 7, { video_num: 2, video_nums: 2 }, '1 2 v1 v2 3 4 v3 5 6 7'],
  ['news alone', 7, { advert_num: 3 }, '1 2 3 n1 4 5 6 n2 7'],
  ['both', 7, { video_num: 3, video_nums: 1, advert_num: 3 }, '1 2 3 v1 n1 4 5 6 v2 n2 7'],
  ['nothing after a group that is not full', 2, { video_num: 3, video_nums: 1, advert_num: 3 }, '1 2'],
])('%s', (_, products, every, rows) => {
  const page = { data: numbered('id', products), video: numbered('v_id', 3), news: numbered('news_id', 2), ...every }
  const names = withAdverts(shaped(page, productAdPage)).map((row) =>
    'v_id' in row ? `v${row.v_id}` : 'news_id' in row ? `n${row.news_id}` : row.id,
  )
  expect(names.join(' ')).toBe(rows)
})
