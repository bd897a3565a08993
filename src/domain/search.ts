/** Whether texts hold all the words that somebody looks for, in any order; every text does when nothing is looked for. */
export function says(searched: string, ...texts: string[]) {
  const text = texts.join(' ').toLowerCase()
  return searched
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word))
}
