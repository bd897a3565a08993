import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const files = readdirSync('backend/data').filter((file) => /\.(tsv|json)$/.test(file))
const texts = files.map((file) => readFileSync(`backend/data/${file}`, 'utf8'))
const tables = files
  .flatMap((file, i) => (file.endsWith('.tsv') ? [[file.slice(0, -4), texts[i] ?? ''] as const] : []))
  .map(([name, text]) => {
    const [head = [], ...rows] = text
      .replace(/\n$/, '')
      .split('\n')
      .map((line) => line.split('\t'))
    return { name, head, rows }
  })

/** What the ids in a column belong to; some tables mean something else by the same name. */
const MEANS: Record<string, { of: string[]; not?: string[] }> = {
  uid: { of: ['people'], not: ['chats'] },
  tid: { of: ['people'] },
  staff_id: { of: ['people'] },
  sid: { of: ['merchants'] },
  aid: { of: ['articles'] },
  pid: { of: ['products', 'promotions'], not: ['categories'] },
  cate_id: { of: ['categories'], not: ['articles', 'comments'] },
}
const idsOf = (names: string[]) =>
  new Set(['', '0', ...tables.filter(({ name }) => names.includes(name)).flatMap(({ rows }) => rows.map(([id]) => id))])

test('every row of the demo world has all its cells, and names only what exists', () => {
  const wrong = tables.flatMap(({ name, head, rows }) => [
    ...rows.filter((row) => row.length !== head.length).map(([id]) => `${name} ${id} has other columns`),
    ...head.flatMap((column, at) => {
      const { of, not } = MEANS[column] ?? {}
      const known = of && !not?.includes(name) ? idsOf(of) : undefined
      return rows.filter((row) => known && !known.has(row[at])).map((row) => `${name} ${row[0]}: ${column} ${row[at]}`)
    }),
  ])
  expect(wrong).toEqual([])
})

test.each(['products', 'merchants', 'people', 'articles'])('no two %s are called the same', (wanted) => {
  const { head, rows } = tables.find(({ name }) => name === wanted)!
  const names = rows.map((row) => row[head.findIndex((column) => /^(title|shop_title|nickname)$/.test(column))])
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([])
})

test('every picture that is named is there', () => {
  const colours = tables
    .filter(({ head }) => head.includes('attr'))
    .flatMap(({ head, rows }) =>
      rows.flatMap((row) =>
        [...row[head.indexOf('attr')]!.matchAll(/#(\w+)/g)].map(([, dye]) => `product/${row[0]}-${dye}.webp`),
      ),
    )
  const named = texts.flatMap((text) => text.match(/\b[a-z]+\/[\w-]+\.webp/g) ?? [])
  expect([...colours, ...named].filter((path) => !existsSync(`backend/data/pictures/${path}`))).toEqual([])
})

test('links in texts lead to something', () => {
  const links = texts.flatMap((text) => [...text.matchAll(/(shopdetail\?id|newsdetail\?id|cate_id)=(\d+)/g)])
  const known = {
    'shopdetail?id': idsOf(['products', 'promotions']),
    'newsdetail?id': idsOf(['articles']),
    cate_id: idsOf(['categories']),
  }
  expect(links.filter(([, kind, id]) => !known[kind as keyof typeof known].has(id)).map(([link]) => link)).toEqual([])
})
