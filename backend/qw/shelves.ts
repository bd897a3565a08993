/** What staff look up while they talk to somebody: by categories in several levels. */
import { same } from '@/domain/record'

export interface Shelf {
  id: number
  title: string
  children?: Shelf[]
}
const flat = (shelves: Shelf[]): Shelf[] => shelves.flatMap((one) => [one, ...flat(one.children ?? [])])

/** The shelves right below one; 0: the first level. */
export function below(shelves: Shelf[], parent: string) {
  const found = Number(parent) ? (flat(shelves).find(({ id }) => same(id, parent))?.children ?? []) : shelves
  return found.map(({ id, title }) => ({ id, title }))
}
export const titleOf = (shelves: Shelf[], cid: number) => flat(shelves).find(({ id }) => id === cid)?.title ?? ''
/** Whether something lies on a shelf or on one below it; everything does where none is chosen. */
export function isOn(shelves: Shelf[], chosen: string, cid: number) {
  if (!Number(chosen)) return true
  return flat(flat(shelves).filter(({ id }) => same(id, chosen))).some(({ id }) => id === cid)
}
