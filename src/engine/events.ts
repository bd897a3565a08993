import { getCurrentScope, onScopeDispose } from 'vue'
import type { Events } from './index'

type Listener = (payload: never) => void
const listeners = new Map<string, Set<Listener>>()

/** Listens until its page or component ends; covered pages hear events too. */
export function onEvent<N extends keyof Events>(name: N, run: (payload: Events[N]) => void) {
  const set = listeners.get(name) ?? new Set()
  listeners.set(name, set.add(run as Listener))
  const stop = () => void set.delete(run as Listener)
  if (getCurrentScope()) onScopeDispose(stop)
  return stop
}

export function emit<N extends keyof Events>(name: N, ...payload: Events[N] extends undefined ? [] : [Events[N]]) {
  for (const run of [...(listeners.get(name) ?? [])]) run(payload[0] as never)
}
