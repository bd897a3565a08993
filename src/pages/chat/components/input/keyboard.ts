/** The phone's keyboard: panels are as high and take its place, so that what stands above them doesn't move. */
import { reactive } from 'vue'

/** Less than any keyboard takes. */
const LEAST = 100

/** Pixels that it takes from the app now, and those it took when it was last there. */
export const keyboard = reactive({ covers: 0, height: 0 })

let width = 0
let full = 0
function measure() {
  const height = visualViewport ? visualViewport.height * visualViewport.scale : innerHeight
  if (innerWidth !== width) full = 0
  width = innerWidth
  full = Math.max(full, height)
  keyboard.covers = full - height > LEAST ? full - height : 0
  keyboard.height = keyboard.covers || keyboard.height
}
measure()
addEventListener('resize', measure)
visualViewport?.addEventListener('resize', measure)
