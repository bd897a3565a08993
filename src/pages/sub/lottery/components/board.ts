/** Eight cells around the button, clockwise from the upper left corner. */
export const CELLS = [
  [1, 1],
  [2, 1],
  [3, 1],
  [3, 2],
  [3, 3],
  [2, 3],
  [1, 3],
  [1, 2],
] as const
/** Where the light rests when nothing was won, unless there are prizes for all cells. */
const NOTHING = 5

/** The cell of a prize by its place in the list; nothing was won where it isn't in there. */
export function cellOf(place: number, prizes: number) {
  if (place < 0) return NOTHING
  return place < NOTHING || prizes >= CELLS.length ? place : place + 1
}

/** So many cells the light runs on: a few rounds, then to where it has to rest. None is lit at first (-1). */
export const stepsTo = (goal: number, lit: number) => 3 * CELLS.length + ((goal - lit + CELLS.length) % CELLS.length)
