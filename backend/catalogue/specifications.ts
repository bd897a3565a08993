import { newId } from '~/rows'

/**
 * What a merchant's products can be chosen by: a template ("颜色 / 尺寸"), what it lets choose (颜色), and the values
 * (雾蓝). Products name the values that they are sold in.
 */
export interface Specification {
  id: number
  /** 0: a template. */
  parent_id: number
  /** Who may change it; 0 is the platform. */
  sid: number
  title: string
}
/** In the order in which they are shown. */
export const specifications: Specification[] = []

/** The one below `parent_id` that is called so; made when there is none. */
export function specified(sid: number, parent_id: number, title: string): Specification {
  const known = specifications.find((one) => one.sid === sid && one.parent_id === parent_id && one.title === title)
  if (known) return known
  const made = { id: newId(), parent_id, sid, title }
  specifications.push(made)
  return made
}
