/** Rows under the first letter of their pinyin, A to Z, and last "#" for the others, also when there are none. */
export function byLetter<Row extends { pinyin: string }>(rows: readonly Row[]) {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const letter = /^[A-Z]/i.exec(row.pinyin)?.[0].toUpperCase() ?? '#'
    const group = groups.get(letter)
    if (group) group.push(row)
    else groups.set(letter, [row])
  }
  const letters = [...groups.keys()].filter((letter) => letter !== '#').sort()
  return [...letters, '#'].map((letter) => ({ letter, rows: groups.get(letter) ?? [] }))
}
