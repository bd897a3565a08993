import { shallowRef, watch } from 'vue'
import { isPlaced, type Spot } from '@/domain/mapview'
import { location } from '@/platform/location'

/** The way that riders take from the first place to the second; empty while one of them is missing or nobody knows it. */
export function useRoute(ends: () => readonly Spot[]) {
  const route = shallowRef<readonly Spot[]>([])
  watch(
    () => JSON.stringify(ends().map(({ latitude, longitude }) => ({ latitude, longitude }))),
    async (asked, _, onCleanup) => {
      let changed = false
      onCleanup(() => {
        changed = true
      })
      route.value = []
      const [from, to] = (JSON.parse(asked) as Spot[]).filter(isPlaced)
      const way = from && to && (await location.ride(from, to))
      if (way?.value && !changed) route.value = way.value
    },
    { immediate: true },
  )
  return route
}
