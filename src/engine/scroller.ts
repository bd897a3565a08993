import type { Calls } from './calls'

/** An element that scrolls, and the one in it that grows. */
export interface Scroller {
  box: HTMLElement
  content: HTMLElement
}

/** Follows it; answers how to stop. */
export function follow(scroller: Scroller, scrolls: Calls<[top: number]>, ends: Calls<[scroller: Scroller]>) {
  const { box, content } = scroller
  const check = () => ends.run(scroller)
  const scrolled = () => {
    scrolls.run(box.scrollTop)
    check()
  }
  const growth = new ResizeObserver(check)
  growth.observe(box)
  growth.observe(content)
  box.addEventListener('scroll', scrolled, { passive: true })
  return () => {
    growth.disconnect()
    box.removeEventListener('scroll', scrolled)
  }
}

/**
 * Calls once on coming near the end, and again whenever the content has changed its height and the end is still near: so
 * a short first page asks for the next one by itself.
 */
export function nearEnd(run: () => void, distance: number) {
  let calledAt = -1
  return ({ box, content }: Scroller) => {
    const near = box.scrollHeight - box.scrollTop - box.clientHeight <= distance
    const due = near && content.offsetHeight !== calledAt
    calledAt = near ? content.offsetHeight : -1
    if (due) run()
  }
}
