/** How a map lies on the screen: the projection that all map services share, and what part of it is in view. */

export interface Spot {
  latitude: number
  longitude: number
}
/** The middle of the map, and how near it is: each whole step doubles every length. */
export interface MapView extends Spot {
  zoom: number
}
export interface Size {
  width: number
  height: number
}
/** Pixels left free at the edges. */
export interface Margins {
  top: number
  right: number
  bottom: number
  left: number
}

const TILE = 256
const NEAREST = 18
const FARTHEST = 3

/** Whether a record names a place at all. */
export const isPlaced = ({ latitude, longitude }: Spot) => latitude > 0 && longitude > 0

/** From degrees to a square world whose sides are 1, and back. */
function flat({ latitude, longitude }: Spot): [x: number, y: number] {
  const angle = (latitude * Math.PI) / 180
  return [(longitude + 180) / 360, (1 - Math.asinh(Math.tan(angle)) / Math.PI) / 2]
}
const round = ([x, y]: readonly [number, number]): Spot => ({
  latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI,
  longitude: x * 360 - 180,
})
const scale = (zoom: number) => TILE * 2 ** zoom

/** Where a spot lies, in pixels from the middle of the map. */
export function pixelsOf(spot: Spot, view: MapView): [x: number, y: number] {
  const [x, y] = flat(spot)
  const [middleX, middleY] = flat(view)
  const size = scale(view.zoom)
  return [(x - middleX) * size, (y - middleY) * size]
}

/** The spot that lies so many pixels from the middle. */
export function spotAt([x, y]: readonly [number, number], view: MapView): Spot {
  const [middleX, middleY] = flat(view)
  const size = scale(view.zoom)
  return round([middleX + x / size, middleY + y / size])
}

/** The same map nearer or farther; the spot at these pixels from the middle stays under the finger. */
export function zoomed(view: MapView, by: number, [x, y]: readonly [number, number] = [0, 0]): MapView {
  const zoom = Math.min(Math.max(view.zoom + by, FARTHEST), NEAREST)
  const held = spotAt([x, y], view)
  return { ...spotAt([-x, -y], { ...held, zoom }), zoom }
}

/** The nearest view that shows all spots between the margins; none without a spot. */
export function fitting(spots: readonly Spot[], size: Size, margins: Margins): MapView | undefined {
  const points = spots.filter(isPlaced).map(flat)
  if (!points.length) return undefined
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)]
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]
  const free = [size.width - margins.left - margins.right, size.height - margins.top - margins.bottom]
  const room = [free[0]! / (right - left), free[1]! / (bottom - top)].map((one) => Math.log2(Math.max(one, 1) / TILE))
  const nearest = points.length > 1 ? NEAREST : NEAREST - 2 // a single one is shown with what is around it
  const zoom = Math.min(Math.max(Math.min(...room), FARTHEST), nearest)
  const middle = { ...round([(left + right) / 2, (top + bottom) / 2]), zoom }
  return { ...spotAt([(margins.right - margins.left) / 2, (margins.bottom - margins.top) / 2], middle), zoom }
}

type Pixel = readonly [x: number, y: number]

/** So wide is a mark, and the edge around it. */
const MARK = 42
/** Where something lies that would be covered by the chosen mark in the middle, or by its label: beside them. */
function beside([x, y]: Pixel, label: string): Pixel {
  const right = (MARK + Math.min(Math.max(label.length * 12 + 16, MARK), 176)) / 2
  const [top, bottom] = [-MARK - 28, MARK]
  if (Math.abs(x) >= right || y <= top || y >= bottom) return [x, y]
  const ways: Pixel[] = [
    [x, bottom],
    [x, top],
    [x < 0 ? -right : right, y],
  ]
  return ways.sort((a, b) => Math.hypot(a[0] - x, a[1] - y) - Math.hypot(b[0] - x, b[1] - y))[0]!
}
/** Marks that would cover each other at this zoom become one, in their middle; the chosen one covers none of them. */
export function gathered<M extends Spot>(marks: readonly M[], zoom: number, chosen?: Spot & { label?: string }) {
  const view = { latitude: 0, longitude: 0, ...(chosen ?? marks[0]), zoom }
  const gather = (together: M[]) => {
    const all = together.map((mark) => pixelsOf(mark, view))
    const [x, y] = [0, 1].map((i) => all.reduce((sum, one) => sum + one[i]!, 0) / all.length) as [number, number]
    return { marks: together, at: chosen ? beside([x, y], chosen.label ?? '') : ([x, y] as const) }
  }
  const groups = marks.map((mark) => gather([mark]))
  for (let i = 1; i < groups.length; i++) {
    const { at, marks: own } = groups[i]!
    const near = groups.findIndex((one, j) => j < i && Math.hypot(one.at[0] - at[0], one.at[1] - at[1]) < MARK)
    if (near < 0) continue
    groups.splice(i, 1)
    groups[near] = gather([...groups[near]!.marks, ...own])
    i = 0 // it may cover others now
  }
  return groups.map(({ marks, at }) => ({ marks, ...spotAt(at, view) }))
}
/** How near these marks have to come to lie apart, or as far apart as they ever do; nothing when that is nowhere. */
export function partingZoom(marks: readonly Spot[], from: number, chosen?: Spot & { label?: string }) {
  const steps = Array.from({ length: Math.ceil((NEAREST - from) * 2) }, (_, i) => Math.min(from + (i + 1) / 2, NEAREST))
  const parts = (zoom: number) => gathered(marks, zoom, chosen).length
  return steps.find((zoom) => parts(zoom) === marks.length) ?? steps.slice(-1).find((zoom) => parts(zoom) > 1)
}

/** Where a line on the screen has arrows, one after so many pixels, and how far each is turned from pointing right. */
export function arrowsOf(line: readonly Pixel[], every = 56): [x: number, y: number, turn: number][] {
  let left = every / 2
  return line.slice(1).flatMap(([x, y], i) => {
    const [fromX, fromY] = line[i]!
    const [across, down] = [x - fromX, y - fromY]
    const length = Math.hypot(across, down)
    const turn = (Math.atan2(down, across) * 180) / Math.PI
    const arrows: [number, number, number][] = []
    for (; left < length; left += every)
      arrows.push([fromX + (across * left) / length, fromY + (down * left) / length, turn])
    left -= length
    return arrows
  })
}
