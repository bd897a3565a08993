import { Calls } from './calls'
import type { Events } from './index'

const events = new Map<string, Calls<[payload: never]>>()

/** Listens until its component ends; covered pages hear events too. Answers how to stop earlier. */
export function onEvent<N extends keyof Events>(name: N, run: (payload: Events[N]) => void) {
  const calls = events.get(name) ?? new Calls()
  events.set(name, calls)
  return calls.add(run)
}

export function emit<N extends keyof Events>(name: N, ...payload: Events[N] extends undefined ? [] : [Events[N]]) {
  events.get(name)?.run(payload[0] as never)
}
