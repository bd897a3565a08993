/** From the first of these up to the second, which is not among them. */
export type Range = [from: number, to: number]

/** So many pixels before they come into view rows are drawn, and their pictures get time to load and to be decoded. */
const AHEAD = 900
/** So far away they may stay. */
const KEPT = 1000
/** About so many pixels are drawn or given up in one frame. */
const STEP = 150

/**
 * Which rows of a column to draw next: those in view at once. Others are drawn, and given up, little by little and only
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
  const some = Math.max(Math.round(STEP / (heights[from] || STEP)), 1)
  if (to < wanted[1]) return [from, Math.min(to + some, wanted[1])]
  if (from > wanted[0]) return [Math.max(from - some, wanted[0]), to]
  if (from < kept[0]) return [Math.min(from + some, kept[0]), to]
  return [from, Math.max(to - some, Math.min(to, kept[1]))]
}

/** How many rows from the first on fulfil this. `end`: where a row ends in its column. */
function countTo(heights: number[], holds: (end: number, height: number) => boolean) {
  let end = 0
  const first = heights.findIndex((height) => {
    end += height
    return !holds(end, height)
  })
  return first < 0 ? heights.length : first
}
