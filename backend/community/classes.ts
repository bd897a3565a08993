/** The categories of classifieds, and what each asks for. */
import { type CityinfoCate, cityinfoField } from '@/api/cityinfo'
import { same, shaped } from '@/domain/record'
import { refuse } from '~/core'
import community from '~/data/community.json'

export type Field = typeof cityinfoField
interface Category {
  id: number
  title: string
  piclink: string
  fields: Field[]
  below: { id: number; title: string }[]
}
const categories: Category[] = community.classes.map((one) => ({
  ...one,
  fields: shaped(one.fields, [cityinfoField]),
}))

export const tree = (): CityinfoCate[] =>
  categories.map(({ id, title, piclink, below }) => ({
    id,
    title,
    piclink,
    z: below.map((one) => ({ ...one, piclink, z: [] })),
  }))
/** The category at the top that one belongs to. */
export const topOf = (cid: number | string) =>
  categories.find(({ id, below }) => [{ id }, ...below].some((one) => same(one.id, cid))) ?? refuse('分类不存在')
export const categoriesBelow = (id: string) => tree().find((one) => same(one.id, id))?.z ?? []
/** What a category asks for. */
export const fieldsOf = (cid: string) => topOf(cid).fields
export const pathOf = (cid: number) => {
  const { id, title, below } = topOf(cid)
  return id === cid ? [title] : [title, ...below.filter((one) => one.id === cid).map((one) => one.title)]
}
