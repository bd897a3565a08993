/** From the screen's edge, and this far, in pixels. */
const EDGE = 24
const FAR = 80

/** A swipe from the left edge stands for the back key, on phones that have none. */
export function onEdgeSwipe(back: () => unknown) {
  let from: Touch | undefined
  const how = { capture: true, passive: true }
  addEventListener(
    'touchstart',
    ({ touches: [finger, second] }) => {
      from = !second && finger && finger.clientX < EDGE ? finger : undefined
    },
    how,
  )
  addEventListener(
    'touchend',
    ({ changedTouches: [to] }) => {
      const along = from && to ? to.clientX - from.clientX : 0
      if (along > FAR && along > 2 * Math.abs(to!.clientY - from!.clientY)) back()
      from = undefined
    },
    how,
  )
}
