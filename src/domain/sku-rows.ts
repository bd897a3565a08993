import { isAmount, isPrice } from './money'
import { parts } from './record'
import { isCount } from './shelf'

/**
 * What a merchant's products can be chosen by: a template ("冷泡茶包"), in it what can be chosen (数量), and in that the
 * values (15包).
 */
export interface SpecNode {
  id: number
  title: string
  parent_id: number
  parent_title: string
  /** Whose it is; of the platform's (0) merchants use the values, but change none. */
  sid: number
  /** 1: its values can have pictures. */
  is_pic: number
  piclink: string
  z: SpecNode[]
}
export const specNode: SpecNode = {
  id: 0,
  title: '',
  parent_id: 0,
  parent_title: '',
  sid: 0,
  is_pic: 0,
  piclink: '',
  get z() {
    return [specNode]
  },
}

/** A combination of values as its merchant sells it. Its figures are texts: they are being typed. */
export interface SkuRow {
  /** What its values are called. */
  [place: number]: string
  /** "12:40@13:44": what is chosen, and the value. Empty where there is nothing to choose. */
  iden: string
  price: string
  cost_price: string
  stock: string
  hid: string
  /** Member prices, which go back as they came. */
  rating_json: unknown
}
export const skuRow: SkuRow = { iden: '', price: '', cost_price: '', stock: '', hid: '', rating_json: undefined }
export const newRow: SkuRow = { ...skuRow, rating_json: [] }

export const rowTitle = (row: SkuRow) =>
  parts(row.iden)
    .map((_, place) => row[place])
    .join(' ; ')
export const totalStock = (rows: readonly SkuRow[]) => rows.reduce((sum, { stock }) => sum + (Number(stock) || 0), 0)

/** The ticked values, by what they belong to; all in the order of the template. */
export const tickedIn = (template: SpecNode | undefined, ids: readonly number[]) =>
  (template?.z ?? []).map(({ z }) => z.filter(({ id }) => ids.includes(id))).filter((values) => values.length)

const pairs = (iden: string) => parts(iden).map((pair) => pair.split(':') as [group: string, value: string])
const groupsIn = (idens: readonly string[]) => {
  const groups = new Map<string, Set<string>>()
  for (const [group, value] of idens.flatMap(pairs)) groups.set(group, (groups.get(group) ?? new Set()).add(value))
  return groups
}

/**
 * A row for each combination of the ticked values; the last ones change fastest. What is typed stays while values come and
 * go, also when something to choose comes or goes with a single value. `gone`: earlier rows by their `iden`, for values
 * that are ticked again.
 */
export function combine(
  ticked: readonly SpecNode[][],
  before: readonly SkuRow[],
  gone: ReadonlyMap<string, SkuRow> = new Map(),
): SkuRow[] {
  if (!ticked.length) return []
  const combinations = ticked.reduce<SpecNode[][]>(
    (all, values) => all.flatMap((one) => values.map((value) => [...one, value])),
    [[]],
  )
  const idenOf = (values: SpecNode[]) => values.map(({ id, parent_id }) => `${parent_id}:${id}`).join('@')
  const [old, now] = [groupsIn(before.map(({ iden }) => iden)), groupsIn(combinations.map(idenOf))]
  const changed = [...old, ...now].filter(([group]) => !old.has(group) || !now.has(group))
  const follows = changed.every(([, values]) => values.size === 1)
  /** What was there before and still is tells which row goes on as which. */
  const key = (iden: string) =>
    pairs(iden)
      .filter(([group]) => old.has(group) && now.has(group))
      .join('@')
  const rows = new Map(follows ? before.map((row) => [key(row.iden), row]) : [])
  return combinations.map((values) => {
    const iden = idenOf(values)
    const typed = rows.get(key(iden))
    const same = (typed?.iden === iden && typed) || gone.get(iden) || newRow
    const { price, cost_price, stock } = typed ?? same
    return { ...same, ...values.map(({ title }) => title), iden, price, cost_price, stock }
  })
}

/** Figures that several rows get at once; an empty one leaves theirs. */
export type Figures = Pick<SkuRow, 'price' | 'cost_price' | 'stock'>

const ASKED = [
  ['price', isAmount, '售价要大于0，最多两位小数'],
  ['cost_price', isPrice, '成本要填写，没有就填0'],
  ['stock', isCount, '库存要填写整数'],
] as const
/** The first figure that nothing can be sold with, and why. */
export function faultIn(rows: readonly SkuRow[]) {
  for (const row of rows)
    for (const [field, fits, wanted] of ASKED)
      if (!fits(row[field])) return { row, field, text: `${row.iden && `“${rowTitle(row)}”的`}${wanted}` }
  return undefined
}
