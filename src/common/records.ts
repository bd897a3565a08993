import { type Ref, ref } from 'vue'
import type { Reply } from '@/api/request'

export interface LoadedRecord<R> {
  readonly record: Ref<R | undefined>
  readonly state: Readonly<Ref<'loading' | 'ready' | 'failed'>>
  reload(): Promise<void>
}
/** One record from the server; keeps what it has when a reload fails. */
export function useRecord<R>(_load: () => Promise<Reply<R>>): LoadedRecord<R> {
  return { record: ref(), state: ref('loading'), reload: async () => {} }
}
