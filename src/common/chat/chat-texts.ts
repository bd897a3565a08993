/** How chats are shown: times, summaries, faces. */
import { timeText } from '@/domain/time'
import type { Content, Said } from '@/platform/messaging'
import { summaryOf } from './cards'
import { emojiMap, emojiUrl } from './emoji'

const DAY = 86_400_000

/** When something was said: "09:30", "昨天", "星期三", "2025/3/8"; `clock` adds the time of day to a day. */
export function wxTime(ms: number, clock = false): string {
  const then = new Date(ms)
  const time = timeText(ms / 1000, 'hh:MM')
  if (then.toDateString() === new Date().toDateString()) return time
  return clock ? `${dayOf(then)} ${time}` : dayOf(then)
}

function dayOf(then: Date): string {
  const now = new Date()
  const isDaysAgo = (days: number) =>
    then.toDateString() === new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).toDateString()
  if (then.getFullYear() === now.getFullYear()) {
    if (isDaysAgo(1)) return '昨天'
    if (isDaysAgo(2)) return '前天'
    if (now.getTime() - then.getTime() <= 7 * DAY) return `星期${'日一二三四五六'[then.getDay()]}`
  }
  return `${then.getFullYear()}/${then.getMonth() + 1}/${then.getDate()}`
}

/** A message in one line. */
export const getMessageForShow = (said: Said): string =>
  said.isRevoked ? '撤回了一条消息' : summaryOf(said) || said.messageForShow

export type Part = { name: 'text'; text: string } | { name: 'img'; src: string }

/** Cuts a text at its faces, which are written as "[微笑]". */
export function decodeText({ text }: { text: string }): Part[] {
  const parts: Part[] = []
  let rest = text
  while (rest) {
    const open = rest.indexOf('[')
    const close = rest.indexOf(']') + 1
    const face = emojiMap[rest.slice(0, close)]
    // a bracket that begins no face stands for itself
    const end = face ? close : open < 0 || !close ? rest.length : open || 1
    parts.push(face ? { name: 'img', src: emojiUrl + face } : { name: 'text', text: rest.slice(0, end) })
    rest = rest.slice(end)
  }
  return parts
}

/** The picture of an image message; `scale` is its width by its height. */
export function parseImage({ payload }: Extract<Content, { type: 'image' }>) {
  const [picture] = payload.imageInfoArray
  return picture ? [{ name: 'image', src: picture.imageUrl || picture.url, scale: picture.width / picture.height }] : []
}
