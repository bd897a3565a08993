/** Rows under the first letter of their pinyin, A to Z, and last "#" for the others, also when there are none. */
export function byLetter<Row extends { pinyin: string }>(rows: readonly Row[]) {
  const letterOf = ({ pinyin }: Row) => /^[A-Z]/i.exec(pinyin)?.[0].toUpperCase() ?? '#'
  const letters = [...new Set(rows.map(letterOf))].filter((letter) => letter !== '#').sort()
  return [...letters, '#'].map((letter) => ({ letter, rows: rows.filter((row) => letterOf(row) === letter) }))
}
