/** From the first of these up to the second, which is not among them. */
export type Range = [from: number, to: number]

/** So many pixels before they come into view cards are drawn, and their pictures get time to load. */
const AHEAD = 800
/** So far away they may stay. */
const KEPT = 1600

/**
 * Which cards of a column to draw next: those in view at once. Others are drawn, and given up, one at a time and only
 * while there is time to spare: so no frame takes long, also on a slow phone.
 */
export function drawnNext(heights: number[], drawn: Range, [top, bottom]: Range, spare: boolean): Range {
  const near = (margin: number): Range => [
    countTo(heights, (end) => end <= top - margin),
    countTo(heights, (end, height) => end - height < bottom + margin),
  ]
  const seen = near(0)
  if (drawn[0] >= seen[1] || drawn[1] <= seen[0]) return seen
  const [from, to] = [Math.min(drawn[0], seen[0]), Math.max(drawn[1], seen[1])]
  if (!spare) return [from, to]
  const wanted = near(AHEAD)
  const kept = near(KEPT)
  if (to < wanted[1]) return [from, to + 1]
  if (from > wanted[0]) return [from - 1, to]
  if (from < kept[0]) return [from + 1, to]
  return [from, to > kept[1] ? to - 1 : to]
}

/** How many cards from the first on fulfil this. `end`: where a card ends in its column. */
function countTo(heights: number[], holds: (end: number, height: number) => boolean) {
  let end = 0
  const first = heights.findIndex((height) => {
    end += height
    return !holds(end, height)
  })
  return first < 0 ? heights.length : first
}
