import type { productAdPage } from '@/api/product'

type Page = typeof productAdPage
/** What the advertising waterfall shows: a product, a video or a piece of news. */
export type Advertised = Page['data'][number] | Page['video'][number] | Page['news'][number]

const groups = <T>(rows: T[], size: number) =>
  Array.from({ length: Math.ceil(rows.length / size) }, (_, i) => rows.slice(i * size, (i + 1) * size))

/** After each full group of rows come the next things to put between them. */
const between = <T>(rows: T[], size: number, things: T[][]) =>
  groups(rows, size).flatMap((group, i) => (group.length === size ? [...group, ...(things[i] ?? [])] : group))

/** The rows of a page that was asked for with `is_ad`: its products with videos and news between them. */
export function withAdverts({ data, video, video_num, video_nums, news, advert_num }: Page): Advertised[] {
  const films = video_num >= 1 && video_nums >= 1
  const rows: Advertised[] = films ? between<Advertised>(data, video_num, groups(video, video_nums)) : data
  // a group that may hold a video is longer by one
  return advert_num >= 1 ? between<Advertised>(rows, advert_num + Number(films), groups(news, 1)) : rows
}
