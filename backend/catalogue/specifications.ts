import { type SpecNode, specNode } from '@/domain/sku-rows'
import type { Member } from '~/accounts/members'
import { refuse } from '~/core'
import { ownShop } from '~/merchant/shops'
import { findRow, need, newId } from '~/rows'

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

const inside = ({ id }: Pick<Specification, 'id'>) => specifications.filter(({ parent_id }) => parent_id === id)
/** One with all those below it. */
export const within = (one: Specification): Specification[] => [one, ...inside(one).flatMap(within)]

const node = (one: Specification, parent_title = ''): SpecNode => ({
  ...specNode,
  ...one,
  parent_title,
  is_pic: Number(one.title === '颜色'), // what differs in looks can have a picture
  z: inside(one).map((below) => node(below, one.title)),
})
/** The templates that a merchant can use: the own ones, then those of the platform. */
export function templatesFor(me: Member) {
  const { id } = ownShop(me)
  return [id, 0].flatMap((sid) => inside({ id: 0 }).filter((one) => one.sid === sid)).map((one) => node(one))
}

// ---- what merchants change

export const ownSpecification = (me: Member, id: string) => {
  const { id: shop } = ownShop(me)
  return findRow(
    specifications.filter(({ sid }) => sid === shop),
    id,
  )
}

function titled(form: { title: string }, beside: Specification[]) {
  need(form, { title: '规格名称' })
  if (beside.some(({ title }) => title === form.title)) refuse(`“${form.title}”已经有了`)
  return form.title
}

export function addSpecification(me: Member, form: { title: string; parent_id: string }) {
  const { id: sid } = ownShop(me)
  const parent = Number(form.parent_id) ? ownSpecification(me, form.parent_id) : { id: 0, parent_id: 0 }
  if (specifications.some(({ id, parent_id }) => id === parent.parent_id && parent_id)) refuse('规格值下面不能再添加')
  const beside = inside(parent).filter((one) => one.sid === sid)
  specifications.push({ id: newId(), parent_id: parent.id, sid, title: titled(form, beside) })
}

/** Products show the new name once they are saved again. */
export function renameSpecification(me: Member, form: { id: string; title: string }) {
  const one = ownSpecification(me, form.id)
  const beside = inside({ id: one.parent_id }).filter((other) => other !== one && other.sid === one.sid)
  one.title = titled(form, beside)
}
