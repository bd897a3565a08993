/**
 * A record is one literal: its type, its empty value and its guard. `shaped` brings whatever the server (or the phone's
 * storage) holds into that shape: a list is a list, a text is a text, what is missing is empty.
 */
const EACH = Symbol('each')

/** A record from any key to one kind of value. */
export const byKey = <T>(each: T): Record<string, T> => Object.defineProperty({}, EACH, { value: each })

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Fields that the shape doesn't know pass through; a shape of `undefined` lets anything through. */
export function shaped<T>(value: unknown, shape: T): T {
  return bring(value, shape) as T
}

function bring(value: unknown, shape: unknown): unknown {
  if (shape === undefined) return value
  if (typeof shape === 'string') return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  if (typeof shape === 'number') return Number.isFinite(Number(value)) && !isRecord(value) ? Number(value) : 0
  if (typeof shape === 'boolean') return value === true || value === 1 || value === '1' || value === 'true'
  if (Array.isArray(shape)) {
    if (!Array.isArray(value)) return []
    return shape.length ? value.map((row) => bring(row, shape[0])) : value
  }
  if (!isRecord(shape)) return value
  const record: Record<string, unknown> = isRecord(value) ? { ...value } : {}
  const each = (shape as { [EACH]?: unknown })[EACH]
  if (each !== undefined) for (const key of Object.keys(record)) record[key] = bring(record[key], each)
  for (const key of Object.keys(shape)) record[key] = bring(record[key], shape[key])
  return record
}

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

/** Ids and codes arrive as numbers or as digit texts. */
export const same = (a: string | number | undefined, b: string | number | undefined) =>
  a !== undefined && b !== undefined && String(a) === String(b)
