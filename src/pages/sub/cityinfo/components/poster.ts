import type { cityinfoDetail } from '@/api/cityinfo'
import { getImgUrl } from '@/common/links'
import { dayOf } from '@/components/days/days'
import { $configInfo } from '@/config'
import { valueText } from '@/domain/fields'
import { fromJson } from '@/domain/record'
import type { PosterLayout } from '@/platform/poster'
import { store } from '@/store'

const EDGE = 12.5
const LEFT = 26.5
const TILE = 101.5
const TEXT = { size: 16 } as const
const CODE = 77

/** A classified on a card, and on the theme colour below it the code that leads to it. */
export const classifiedPoster =
  (info: typeof cityinfoDetail, address: string): PosterLayout =>
  (sheet) => {
    const width = sheet.width - 2 * LEFT
    const { avatar } = store.userInfo
    sheet.picture(avatar ? getImgUrl(avatar) : $configInfo.maleDefaultAvatar, LEFT, LEFT, 45, 45, 22.5)
    sheet.text(info.title, LEFT + 57, LEFT + 28, { ...TEXT, weight: 600, width: width - 57 })
    let y = LEFT + 68
    const seen = `${dayOf(info.created_time)}发布，共${info.visit_number}人浏览`
    sheet.text(seen, LEFT, y, { size: 14, color: 'ink-3', width })

    const pictures = fromJson(info.img, [''])
    for (const [i, picture] of pictures.entries()) {
      const [column, row] = [i % 3, Math.floor(i / 3)]
      sheet.picture(getImgUrl(picture), LEFT + column * (TILE + 8.5), y + 14 + row * (TILE + 8.5), TILE, TILE, 8)
    }
    if (pictures.length) y += 14 + Math.ceil(pictures.length / 3) * (TILE + 8.5) - 8.5

    const facts = info.field.map((field) => [field.title, valueText(field)] as const).filter(([, text]) => text)
    for (const [title, value] of info.contacts_name ? [...facts, ['联系人', info.contacts_name] as const] : facts) {
      y += 28
      const room = Math.min(sheet.widthOf(`${title}：`, TEXT), width / 2)
      sheet.text(`${title}：`, LEFT, y, { ...TEXT, color: 'brand-ink', width: room + 1 })
      y = sheet.text(value, LEFT + room, y, { ...TEXT, width: width - room, lines: 2 })
    }
    if (info.remark) y = sheet.text(info.remark.replace(/\s+/g, ' '), LEFT, y + 28, { ...TEXT, width, lines: 6 })

    const end = y + 20
    const height = end + CODE + 40
    sheet.below(() => {
      sheet.box(0, 0, sheet.width, height, 'brand')
      sheet.box(EDGE, EDGE, sheet.width - 2 * EDGE, end - EDGE, 'card', 12)
    })
    const words = { color: 'on-brand', weight: 600, width: width - CODE - 24 } as const
    sheet.text(info.class_title, LEFT, end + 52, { ...words, size: 20 })
    sheet.text(info.class_content, LEFT, end + 78, { ...words, size: 14 })
    const right = sheet.width - LEFT - CODE
    sheet.box(right - 4, end + 16, CODE + 8, CODE + 8, 'card', 4)
    sheet.code(address, right, end + 20, CODE)
    return height
  }
