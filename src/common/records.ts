import { type Ref, ref } from 'vue'
import type { Reply } from '@/api/request'
import { empty } from '@/domain/record'
import { toast } from './notices'

/** What `useRecord` gives. Its fields follow the record: read them, don't take them out. */
export interface LoadedRecord<R> {
  /** Empty until it has loaded. Forms may write to it. */
  record: R
  readonly state: 'loading' | 'ready' | 'failed'
  reload(): Promise<void>
}

/**
 * One record from the server, in the shape of its literal. It keeps what it has when a reload fails. `load` may answer
 * nothing: then there is nothing to load, as in a form for a new record.
 */
export function useRecord<R>(load: () => Promise<Reply<R>> | undefined, shape: R): LoadedRecord<R> {
  const record = ref(empty(shape)) as Ref<R>
  const state = ref<LoadedRecord<R>['state']>('loading')
  let loaded = false
  let turn = 0 // a reply that belongs to an earlier turn is dropped

  async function reload() {
    const mine = ++turn
    const request = load()
    if (!request) {
      state.value = 'ready'
      return
    }
    if (!loaded) state.value = 'loading'
    const reply = await request
    if (mine !== turn) return
    if (reply.code === 200) {
      loaded = true
      record.value = reply.result
      state.value = 'ready'
    } else if (!loaded) state.value = 'failed'
    else if (reply.code === 0) toast('网络异常，请稍后重试')
  }

  void reload()
  return {
    get record() {
      return record.value
    },
    set record(value) {
      record.value = value
    },
    get state() {
      return state.value
    },
    reload,
  }
}
