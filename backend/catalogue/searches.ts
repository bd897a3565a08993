import { perMember } from '~/rows'

/** The words that somebody has searched for, newest first. */
export const searchesOf = perMember(({ id }) => (id === 1 ? ['草莓', '空调清洗', '四件套', '鲜牛奶'] : []))

export function remember(words: string[], word: string) {
  forget(words, word)
  words.unshift(word)
  words.length = Math.min(words.length, 20)
}
export function forget(words: string[], word: string) {
  const at = words.indexOf(word)
  if (at >= 0) words.splice(at, 1)
}
