import { type Ref, watch } from 'vue'
import { usePage } from './page'

/** Calls when an element has been scrolled, and near its end. */
export interface End {
  run: () => void
  /** How near, in pixels. */
  distance: number
  /** Height of the content at the last call, until the end is left. */
  calledAt?: number
}

/**
 * Makes an element the one that scrolls its page: `usePage().scroller`, `onPageScroll` and `onReachBottom` follow it.
 * Its content lies in one element, whose growth counts too.
 */
export function useScroller(element: Readonly<Ref<HTMLElement | null>>) {
  const page = usePage()
  watch(element, (scroller, _, ended) => scroller && ended(page.scrollsIn(scroller)), {
    immediate: true,
    flush: 'post',
  })
}

/**
 * Calls near the end: once on coming there, and again whenever the content has changed its height and the end is still
 * near. So a short first page asks for the next one by itself.
 */
export function checkEnd(scroller: HTMLElement, end: End) {
  const height = scroller.scrollHeight
  const near = height - scroller.scrollTop - scroller.clientHeight <= end.distance
  const due = near && end.calledAt !== height
  end.calledAt = near ? height : undefined
  if (due) end.run()
}
