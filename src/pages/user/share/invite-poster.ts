import type { invitation } from '@/api/user'
import { getImgUrl } from '@/common/links'
import { $configInfo } from '@/config'
import type { PosterLayout } from '@/platform/poster'
import { store } from '@/store'

const BAND = 100
const CODE = 80

/** One of the invitation's pictures, and below it who invites, with the code that leads here. */
export const invitePoster =
  ({ banner, user, wy_ewm }: typeof invitation, at: number): PosterLayout =>
  async (sheet) => {
    const [picture, code] = [getImgUrl(banner[at]?.piclink), getImgUrl(wy_ewm)]
    const [height] = await Promise.all([sheet.heightOf(picture, sheet.width), sheet.heightOf(code, CODE)])
    sheet.picture(picture, 0, 0, sheet.width, height)
    const { avatar } = store.userInfo
    sheet.picture(avatar ? getImgUrl(avatar) : $configInfo.maleDefaultAvatar, 10, height + 20, 60, 60, 30)
    const width = sheet.width - 80 - CODE - 30
    sheet.text(user.title1, 80, height + 46, { size: 14, width })
    sheet.text(user.title2, 80, height + 68, { size: 12, color: 'ink-3', width })
    sheet.picture(code, sheet.width - 20 - CODE, height + 10, CODE, CODE)
    return height + BAND
  }
