import { courseLayout } from '@/api/lesson'
import { pageModuleItem } from '@/domain/decorated'
import { shaped } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { refuse } from '~/core'
import data from '~/data/courses.json'
import { courses, row } from '~/lessons/courses'
import { findRow } from '~/rows'
import { decorated } from './decorated'

const { layout } = data
export const { categories } = data

/** Of the live area and of the courses: two pages ask one address, and each reads its own part of the answer. */
const record = { ...courseLayout, logo: '', header: [pageModuleItem], copyright: '', copyright_link: '' }

const PAGES: Record<string, (me?: Member) => object> = {
  course() {
    const { product } = layout.info
    const pro = product.pro.map((id) => row(findRow(courses, id)))
    return { ...layout, info: { ...layout.info, product: { ...product, pro } } }
  },
  live(me) {
    const { title: head, module } = decorated('home3', me)
    const bannerOf = (types: string) => ({ banner: module.find((block) => block.types === types)?.banner ?? [] })
    return {
      head,
      header: bannerOf('headericon').banner,
      info: { slide: { ...bannerOf('slides'), is_show: 1 }, navigation: bannerOf('menu') },
    }
  },
}

export const entrance = (iden: string, me?: Member) =>
  shaped((Object.hasOwn(PAGES, iden) ? PAGES[iden]! : refuse('页面不存在'))(me), record)
