import { pickFields } from './rows'

const files = import.meta.glob<string>(['./data/*.tsv', './data/*.txt'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** A file of the demo world, as text. */
export const text = (file: string) => files[`./data/${file}`] ?? ''

/** A table of the demo world: its rows in the given shape, without the columns that it doesn't name. `\n` begins a line. */
export function table<T extends object>(name: string, shape: T): T[] {
  const [head = '', ...rows] = text(`${name}.tsv`).replace(/\n$/, '').split('\n')
  const columns = head.split('\t')
  return rows.map((row) =>
    pickFields(Object.fromEntries(row.split('\t').map((cell, i) => [columns[i], cell.replaceAll('\\n', '\n')])), shape),
  )
}
