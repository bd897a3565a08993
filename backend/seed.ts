import { readFileSync } from 'node:fs'

const text = (file: string) => readFileSync(new URL(`data/${file}`, root), 'utf8')
const root = new URL(import.meta.env.DEV ? './' : '../../backend/', import.meta.url)
/** Where the demo world's files lie. */
export const data = new URL('data/', root)

/** A table of the demo world: one record a row, all cells texts. */
export function table(name: string): Record<string, string>[] {
  const [head = '', ...rows] = text(`${name}.tsv`).replace(/\n$/, '').split('\n')
  const keys = head.split('\t')
  return rows.map((row) => Object.fromEntries(row.split('\t').map((cell, i) => [keys[i], cell])))
}
