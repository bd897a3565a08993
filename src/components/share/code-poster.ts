import { getImgUrl } from '@/common/links'
import type { PosterLayout } from '@/platform/poster'

/** A picture with a box for a code, in pixels of a poster 375 wide. */
interface Poster {
  piclink: string
  width: number
  hight: number
  top: number
  left: number
}

/** The platform's poster with the code of a link in its box, or with the picture of a code that `picture` names. */
export const codePoster =
  ({ piclink, width, hight, top, left }: Poster, link: string, picture = ''): PosterLayout =>
  async (sheet) => {
    const address = getImgUrl(piclink)
    const height = await sheet.heightOf(address, sheet.width)
    sheet.picture(address, 0, 0, sheet.width, height)
    sheet.box(left, top, width, hight, 'card')
    if (picture) {
      await sheet.heightOf(getImgUrl(picture), width) // without its code it is of no use
      sheet.picture(getImgUrl(picture), left, top, width, hight)
    } else {
      const size = Math.min(width, hight) - 8
      sheet.code(link, left + (width - size) / 2, top + (hight - size) / 2, size)
    }
    return height
  }
