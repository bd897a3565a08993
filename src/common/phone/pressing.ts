/** A press longer than this is no tap. */
const LONG = 500

let timer: ReturnType<typeof setTimeout> | undefined
let held = false
const end = () => clearTimeout(timer)

/**
 * Tells a tap from a long press: `v-bind="pressing({ tap: open, hold: remove })"`. A finger that moves away means neither.
 * What lies inside isn't tapped by a long press.
 */
export const pressing = ({ tap, hold }: { tap?: () => unknown; hold: () => unknown }) => ({
  onPointerdown() {
    held = false
    end()
    timer = setTimeout(() => {
      held = true
      hold()
    }, LONG)
  },
  onPointerup: end,
  onPointerleave: end,
  onPointercancel: end,
  onClickCapture: (event: Event) => held && event.stopPropagation(),
  onClick: () => held || tap?.(),
  onContextmenu: (event: Event) => event.preventDefault(),
})
