import { computed, reactive, ref } from 'vue'
import { onBackPressed, usePage } from '@/engine'

export type Steps = ReturnType<typeof useSteps>

/** The steps of a long form. `names`: those that ask for something. The way back leads to the one before. */
export function useSteps<N extends string>(names: () => readonly N[]) {
  const page = usePage()
  const at = ref(0)
  const count = computed(() => names().length)
  function go(to: number) {
    if (to < 0 || to >= count.value) return false
    at.value = to
    page.scroller?.scrollTo(0, 0)
    return true
  }
  onBackPressed(() => go(at.value - 1))
  return reactive({
    at,
    count,
    name: computed(() => names()[at.value]),
    /** Goes on to the next one; false when this is the last. */
    forward: () => go(at.value + 1),
    restart: () => go(0),
  })
}
