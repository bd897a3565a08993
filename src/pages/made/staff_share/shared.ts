import { unpack } from '@/common/links'

type Query = Readonly<Record<string, string | undefined>>
/** Who has passed a link on, whose page it is, and the number that staff put into it; a packed one must name the sharer. */
export function sharedBy({ q, ...query }: Query) {
  const { tshare, id, tid } = unpack(unpack({ q }).tshare ? { ...query, q } : query)
  return { tshare, id, tid }
}
