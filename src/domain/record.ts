/**
 * A record is one literal: its type, its empty value and its guard. `shaped` brings whatever the server (or the phone's
 * storage) holds into that shape: a list is a list, a text is a text, what is missing is empty.
 */
const EACH = Symbol('each')
const MAYBE = Symbol('maybe')

/** A record from any key to one kind of value. */
export const byKey = <T>(each: T): Record<string, T> => Object.defineProperty({}, EACH, { value: each })

/** A record that may not be there; then it is null instead of an empty one. */
export const maybe = <T extends object>(record: T): T | null =>
  Object.defineProperty({}, MAYBE, { value: record }) as T | null

/** `value` in this shape. Fields that the shape doesn't know pass through; a shape of `undefined` lets anything through. */
export const shaped = <T>(value: unknown, shape: T): T => bring(value, shape) as T

/** The empty value of a shape. */
export const empty = <T>(shape: T): T => shaped(undefined, shape)

/** Text that holds JSON; a bad one gives the empty value. */
export function fromJson<T>(text: unknown, shape: T): T {
  try {
    return shaped(typeof text === 'string' ? JSON.parse(text) : text, shape)
  } catch {
    return empty(shape)
  }
}

/** Many lists arrive as one text, joined by "@". */
export const parts = (joined: string) => joined.split('@').filter(Boolean)

/** Ids and codes arrive as numbers or as digit texts. */
export type Id = number | string
export const same = (a: Id | undefined, b: Id | undefined) =>
  a !== undefined && b !== undefined && String(a) === String(b)

const isRecord = (value: unknown): value is Record<string | symbol, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

function bring(value: unknown, shape: unknown): unknown {
  if (typeof shape === 'string') return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  if (typeof shape === 'number')
    return (typeof value !== 'object' && Number.isFinite(Number(value)) && Number(value)) || 0
  if (typeof shape === 'boolean') return value === true || value === 1 || value === '1' || value === 'true'
  if (Array.isArray(shape)) return list(value, shape)
  if (!isRecord(shape)) return value
  if (shape[MAYBE]) return isRecord(value) && Object.keys(value).length ? bring(value, shape[MAYBE]) : null
  const record: Record<string, unknown> = isRecord(value) ? { ...value } : {}
  if (EACH in shape) for (const key of Object.keys(record)) record[key] = bring(record[key], shape[EACH])
  for (const key of Object.keys(shape)) record[key] = bring(record[key], shape[key])
  return record
}

/** Rows that are no records are dropped: an empty one would show as a card about nothing. */
function list(value: unknown, [row]: unknown[]): unknown[] {
  if (!Array.isArray(value)) return []
  if (row === undefined) return value
  return (isRecord(row) ? value.filter(isRecord) : value).map((one) => bring(one, row))
}
