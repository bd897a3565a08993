import type { Calls } from './calls'

/** Follows an element that scrolls, and whose only child grows; answers how to stop. */
export function follow(scroller: HTMLElement, scrolls: Calls<[top: number]>, ends: Calls<[scroller: HTMLElement]>) {
  const look = () => ends.run(scroller)
  const scrolled = () => {
    scrolls.run(scroller.scrollTop)
    look()
  }
  const growth = new ResizeObserver(look)
  growth.observe(scroller)
  if (scroller.firstElementChild) growth.observe(scroller.firstElementChild)
  scroller.addEventListener('scroll', scrolled, { passive: true })
  return () => {
    growth.disconnect()
    scroller.removeEventListener('scroll', scrolled)
  }
}

/**
 * Calls once on coming near the end, and again whenever the content has changed its height and the end is still near: so
 * a short first page asks for the next one by itself.
 */
export function nearEnd(run: () => void, distance: number) {
  let calledAt = 0
  return (scroller: HTMLElement) => {
    const height = scroller.scrollHeight
    const near = height - scroller.scrollTop - scroller.clientHeight <= distance
    const due = near && height !== calledAt
    calledAt = near ? height : 0
    if (due) run()
  }
}
