import { type InjectionKey, inject, onScopeDispose } from 'vue'

/** What a pull at the top of the page loads anew. */
export type Pulled = () => unknown
export const pulledKey: InjectionKey<Set<Pulled>> = Symbol('pulled')

/** Lets a block take part when the user pulls its page down. */
export function onPull(run: Pulled) {
  const all = inject(pulledKey, undefined)
  all?.add(run)
  onScopeDispose(() => all?.delete(run))
}
