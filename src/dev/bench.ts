/** What a test can do and learn on the pages of the bench. */
import { ref } from 'vue'
import * as engine from '@/engine'

export const bench = {
  ...engine,
  /** What the pages have met, in order. */
  log: [] as string[],
  /** Every page draws it. */
  shared: ref(0),
}
declare global {
  interface Window {
    bench: typeof bench
  }
}
window.bench = bench
