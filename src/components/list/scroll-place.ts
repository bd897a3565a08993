import { onMounted, onScopeDispose, type Ref, ref, shallowRef } from 'vue'

/** The element that scrolls a place on the page, and how far it scrolls until the place stands at its top. */
export function useScrollPlace(place: Readonly<Ref<HTMLElement | null>>) {
  const scroller = shallowRef<HTMLElement>()
  const above = ref(0)
  onMounted(() => {
    const box = scrollerOf(place.value)
    if (!box) return
    scroller.value = box
    const layout = new ResizeObserver(() => {
      if (place.value && box.clientHeight)
        above.value = Math.round(
          place.value.getBoundingClientRect().top -
            box.getBoundingClientRect().top +
            box.scrollTop -
            Number.parseFloat(getComputedStyle(place.value).scrollMarginTop),
        )
    })
    layout.observe(box.firstElementChild ?? box)
    onScopeDispose(() => layout.disconnect())
  })
  return { scroller, above }
}

/** The element that scrolls another one. */
export function scrollerOf(element: HTMLElement | null) {
  let at = element?.parentElement
  while (at && !/auto|scroll/.test(getComputedStyle(at).overflowY)) at = at.parentElement
  return at ?? undefined
}
