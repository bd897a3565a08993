import { articles } from '~/news/articles'
import { table } from '~/seed'

const clips = table('clips', { id: 0, title1: '', volume: 0 })

/** What is mixed into a page of products: a short video and an article, as long as there are any; nothing into page 0. */
export const advertsFor = (page: number) => ({
  video: clips
    .slice(Math.max(page - 1, 0), page)
    .map(({ id, ...clip }) => ({ v_id: id, cover1: `video/clip/${id}.webp`, ...clip })),
  video_num: 3,
  video_nums: 1,
  news: articles.slice(Math.max(page - 1, 0), page).map(({ id, piclink }) => ({ news_id: id, piclink, link: '' })),
  advert_num: 6,
})
