import { type Ref, ref } from 'vue'
import type { Reply } from '@/api/request'

export interface PagedList<Row> {
  readonly rows: Readonly<Ref<Row[]>>
  /** `loading` shows a skeleton, `idle` waits for the first `reload`. */
  readonly state: Readonly<Ref<'idle' | 'loading' | 'ready' | 'more' | 'end' | 'failed'>>
  /** The first page anew. */
  reload(how?: { animate?: boolean }): Promise<void>
  /** The pages loaded so far, in place. */
  refresh(): Promise<void>
  /** The next page. */
  more(): Promise<void>
  remove(id: number | string): void
  replace(row: Row): void
  prepend(rows: Row[]): void
}
export interface ListOptions<Result, Row> {
  /** Where the rows lie in the result. */
  rows?: (result: Result) => Row[]
  /** Rows asked for at once; 10 when not given. */
  size?: number
  /** False: waits for the first `reload`. */
  auto?: boolean
}
/** Rows that arrive page by page. */
export function usePagedList<Result, Row extends object = Result extends (infer R extends object)[] ? R : never>(
  _load: (page: { page: number; page_size: number }) => Promise<Reply<Result>>,
  _options: ListOptions<Result, Row> = {},
): PagedList<Row> {
  return { rows: ref([]), state: ref('idle') } as unknown as PagedList<Row>
}
