/** How messages are shown: summaries, faces, pictures. */
import type { Content, Said } from '@/platform/messaging'
import { summaryOf } from './cards'
import { emojiMap, emojiUrl } from './emoji'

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
