import { arrange, type Theme } from '@/domain/decorated'
import { FRONT } from './last-page'

/** Those of the home page's first screen are on the way as soon as its layout is known: long before it is drawn. */
export function fetchPictures(theme: Theme, addressOf: (path: string) => string) {
  const { carouselData, menuData, moduleData } = arrange(theme, FRONT)
  const below = moduleData.slice(0, 2).flatMap(({ info }) => info.banner)
  for (const { piclink } of [...carouselData.banner.slice(0, 1), ...below, ...menuData.banner])
    if (piclink) new Image().src = addressOf(piclink)
}
