import { parts } from '@/domain/record'

interface Written {
  /** 1: plain text, else markup. */
  types: number
  content: string
  /** Joined by "@". */
  piclink: string
}

const read = (markup: string) => new DOMParser().parseFromString(markup, 'text/html').body
const BREAKS = /<br\s*\/?>|<\/(?:p|div|h\d|li|blockquote)>/gi

/** What a post says, without its formats: one line goes on after the other. */
export const wordsOf = ({ types, content }: Written) =>
  types === 1
    ? content
    : (read(content.replace(BREAKS, '$&\n')).textContent ?? '')
        .trim()
        .replace(/([，。：；！？…”])\s+/g, '$1')
        .replace(/\s+/g, ' ')

/** Its pictures; where it has none of its own, those in its text. */
export function picturesOf({ types, content, piclink }: Written) {
  const own = parts(piclink)
  if (own.length || types === 1 || !content.includes('<img')) return own
  return [...read(content).querySelectorAll('img')].flatMap((picture) => picture.getAttribute('src') || [])
}
