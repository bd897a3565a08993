import { protocolText } from '@/api/news'
import { findRow } from '~/rows'
import { table } from '~/seed'

const agreements = table('agreements', { id: 0, ...protocolText })
/** Long texts are stored in slices, cut without a look at what stands there. */
const SLICE = 200

export function agreementText(id: string, slice?: number): typeof protocolText {
  const { title, content } = findRow(agreements, id)
  return { title, content: slice ? content.slice((slice - 1) * SLICE, slice * SLICE) : content }
}
