import { onScopeDispose } from 'vue'

/** Functions to call on one occasion. Each ends with the component that added it; a fault in one stops no other. */
export class Calls<A extends unknown[] = []> {
  private readonly all = new Set<{ run: (...args: A) => unknown }>()

  add(run: (...args: A) => unknown) {
    const call = { run }
    this.all.add(call)
    const stop = () => void this.all.delete(call)
    onScopeDispose(stop, true)
    return stop
  }
  run(...args: A) {
    for (const { run } of [...this.all]) safely(() => run(...args))
  }
  /** Whether one answers true. The newest is asked first, those before it only if it doesn't. */
  anyTrue(...args: A) {
    return [...this.all].reverse().some(({ run }) => safely(() => run(...args)) === true)
  }
}

export function safely<T>(run: () => T): T | undefined {
  try {
    return run()
  } catch (error) {
    reportError(error)
    return undefined
  }
}
