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
