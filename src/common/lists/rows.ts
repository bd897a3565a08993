import { type Id, same, shaped } from '@/domain/record'
import { type Path, push, type Query, usePage } from '@/engine'
import type { LoadedRecord } from './records'

/** The row that was tapped last, and the page that it has opened. */
let tapped: { path: string; row: { id: Id } } | undefined

/** Opens the page of a row. It begins with what the row shows, while its own record is on the way. */
export function openRow<P extends Path>(path: P, row: { id: Id }, more?: Omit<Query<P>, 'id'>) {
  tapped = { path, row }
  return push(path, ...([{ id: row.id, ...more }] as never))
}

/** Lets the record of a page begin with what the tapped row has told. All else in it is empty until it has loaded. */
export function fromRow<R extends object>(record: LoadedRecord<R>): LoadedRecord<R> {
  const { path, query } = usePage()
  if (record.state !== 'loading' || tapped?.path !== path || !same(tapped.row.id, query.id)) return record
  const told = Object.entries(tapped.row).filter(([, value]) => !Array.isArray(value))
  record.record = shaped({ ...record.record, ...Object.fromEntries(told) }, record.record)
  record.begun = true
  return record
}
