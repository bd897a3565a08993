import { type Id, same } from '@/domain/record'
import { table } from '~/seed'

export const categories = table('categories', {
  id: 0,
  pid: 0,
  title: '',
  description: '',
  piclink: '',
  is_server: 0,
  is_home: 0,
  content: '',
  explain_tables: '',
})
type Category = (typeof categories)[number]

/** A category and those above it, the nearest first. */
export function pathOf(id: number): Category[] {
  const found = categories.find((category) => category.id === id)
  return found ? [found, ...pathOf(found.pid)] : []
}

/** Whether a category is the wanted one, or lies below it; every one does when none is wanted. */
export const isIn = (id: number, wanted: Id) => !Number(wanted) || pathOf(id).some((one) => same(one.id, wanted))
/** Whether a kitchen makes it once it is ordered. */
export const isCooked = (id: number) => isIn(id, 1300)

/** What is said of all that a category holds: "预约时间=…;服务保障=…". */
export const explainedBy = (id: number) => pathOf(id).find((category) => category.explain_tables)?.explain_tables ?? ''

/** What stands below a category, down to the last level. */
export const below = (pid: number, chosen: (category: Category) => unknown = () => true): Branch[] =>
  categories
    .filter((category) => category.pid === pid && chosen(category))
    .map(({ id, title, piclink }) => ({ id, title, piclink, coin: '', z: below(id, chosen) }))
/** Only those of services, or all: first what can be carried home. */
export const categoryTree = ({ is_server }: { is_server: string }) => ({
  cate: is_server
    ? below(0, (category) => category.is_server)
    : [...below(0, (category) => !category.is_server), ...below(0, (category) => category.is_server)],
})
interface Branch {
  id: number
  title: string
  piclink: string
  coin: string
  z: Branch[]
}

const SLIDES: Record<number, string> = {
  100: 'home/clean.webp',
  600: 'home/fruit.webp',
  900: 'home/weekend.webp',
  930: 'home/plants.webp',
}
/** The slide of a category, or of the nearest one above it that has any. */
export const slidesOf = (category: number) =>
  pathOf(category)
    .filter(({ id }) => SLIDES[id])
    .slice(0, 1)
    .map(({ id }) => ({ piclink: SLIDES[id]!, links: `/pages/shop/shoplist/shoplist?cate_id=${id}` }))
