import { type Id, same } from './record'

/** How promising a customer is, in the eyes of whoever has shared something with them. */
export const LEVELS = [
  { name: 'A类客户', value: 1 },
  { name: 'B类客户', value: 2 },
  { name: 'C类客户', value: 3 },
  { name: '其他', value: 4 },
]

/** Empty as long as none was chosen. */
export const levelName = (level: Id) => LEVELS.find(({ value }) => same(value, level))?.name ?? ''

/**
 * How a customer of the stores stands to one of the staff: nobody's yet, one's own, one with whom a deal is closed, or a
 * colleague's, who is not to be called or followed up.
 */
export function standingOf(customer: { operator_id: Id; operator_types: Id }, me: Id) {
  if (same(customer.operator_id, 0)) return 'open'
  if (!same(customer.operator_id, me)) return 'taken'
  return same(customer.operator_types, 1) ? 'closed' : 'followed'
}
