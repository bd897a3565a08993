import { protocolText } from '@/api/news'
import { findRow } from '~/rows'
import { table } from '~/seed'
import { setting } from './settings'

const agreements = table('agreements', { id: 0, ...protocolText })
/** Long texts are stored in slices, cut without a look at what stands there. */
const SLICE = 200

/** What the operator says of itself, and under which numbers it is filed. */
export const about = () => ({
  content: findRow(agreements, 90).content,
  record_number: setting('record_number'),
  record_number_sub: setting('record_number_sub'),
})

export function agreementText(id: string, slice?: number): typeof protocolText {
  const { title, content } = findRow(agreements, id)
  return { title, content: slice ? content.slice((slice - 1) * SLICE, slice * SLICE) : content }
}
