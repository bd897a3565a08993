/** About how high messages are before they are drawn, so that the list hardly moves when they are. */
import { readCard, tipOf } from '@/common/chat/cards'
import type { Shown } from '@/store/im'

const GAP = 14
const LINE = 22
/** Characters in a line of a bubble. */
const WIDE = 14
const CARDS: Record<string, number> = {
  product: 92,
  market: 92,
  order: 218,
  location: 87,
  usercard: 87,
  userred: 92,
  groupred: 92,
  usertransfer: 92,
  resume: 150,
  interview: 190,
  post: 200,
  video_custom: 125,
  piclink_custom: 150,
  gif_custom: 100,
}

export function guess(message: Shown): number {
  const time = message.lastShowTimeStamp ? 31 : 0
  if (message.isRevoked || tipOf(message)) return GAP + 17 + time
  const mark = message.flow === 'out' && message.isPeerRead !== undefined ? 20 : 0
  return GAP + time + mark + Math.max(40, contentOf(message))
}

function contentOf(message: Shown): number {
  if (message.type === 'text') {
    const lines = message.payload.text.split('\n')
    return 18 + LINE * lines.reduce((sum, line) => sum + Math.max(1, Math.ceil(line.length / WIDE)), 0)
  }
  if (message.type === 'image') {
    const { width = 1, height = 1 } = message.payload.imageInfoArray[0] ?? {}
    return Math.min((150 * height) / width || 150, 333)
  }
  if (message.type === 'video') {
    const { snapshotWidth, snapshotHeight } = message.payload
    return Math.min((200 * snapshotHeight) / snapshotWidth || 125, 444)
  }
  return message.type === 'custom' ? (CARDS[readCard(message)?.kind ?? ''] ?? 40) : 40
}
