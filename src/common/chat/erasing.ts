import { emojiMap } from '@/common/chat/emoji'

/** How many characters the delete key of the faces takes from the end of a text: a whole face, or one character. */
export function erased(text: string): number {
  const face = text.endsWith(']') ? text.slice(text.lastIndexOf('[')) : ''
  return face in emojiMap ? face.length : ([...text.slice(-2)].at(-1)?.length ?? 0)
}
