/** What each choice for a micro-shop looks like. */
import card from './samples/card.webp'
import columns from './samples/columns.webp'
import picture from './samples/picture.webp'
import rows from './samples/rows.webp'
import upright from './samples/upright.webp'

export const LAYOUTS = [
  { name: '横排', value: '0', sample: rows },
  { name: '竖排', value: '1', sample: columns },
]
export const HEADS = [
  { name: '图片', value: '0', sample: picture },
  { name: '横版', value: '1', sample: card },
  { name: '竖版', value: '2', sample: upright },
]
