/** What the platform lets people choose from when they offer or look for work. */
import type { jobOption, subwayLine, trade } from '@/api/job'
import { parts, same } from '@/domain/record'
import data from '~/data/recruitment.json'

const options = (joined: string, from = 1): (typeof jobOption)[] =>
  parts(joined).map((title, i) => ({ id: from + i, title }))

const KINDS: Record<string, string> = data.choices
export const choices = (kind: string) => options(KINDS[kind] ?? '')
export const sizes = options(data.sizes)
export const fairKinds = options(data.fairs)

/** The ids tell the way down, like those of regions: 10203 is the third below the second below the first. */
export const trades: (typeof trade)[] = Object.entries(data.trades).map(([title, groups], i) => ({
  id: i + 1,
  title,
  z: Object.entries<string>(groups).map(([title, jobs], j) => {
    const id = (i + 1) * 100 + j + 1
    return { id, title, z: options(jobs, id * 100 + 1) }
  }),
}))
/** Those that a job can have. */
export const isTrade = (title: string) =>
  trades.some(({ z }) => z.some(({ z }) => z.some((one) => one.title === title)))
export const branch = (id: string) => trades.find((one) => same(one.id, id))?.title ?? ''

const LINES: Record<string, (typeof subwayLine)[]> = data.subway
export const subway = (city: string) => LINES[city] ?? []
export const station = (id: string) =>
  Object.values(LINES)
    .flatMap((lines) => lines.flatMap(({ site_ar }) => site_ar))
    .find((one) => same(one.id, id))
