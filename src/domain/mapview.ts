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

/**
 * A route as map services send it: latitude and longitude of the first point, then for each further number how much it
 * differs from the one two places before, in millionths.
 */
export function routeOf(numbers: readonly number[]): Spot[] {
  const plain = [...numbers]
  for (let i = 2; i < plain.length; i++) plain[i] = plain[i - 2]! + plain[i]! / 1_000_000
  return Array.from({ length: Math.floor(plain.length / 2) }, (_, i) => ({
    latitude: plain[i * 2]!,
    longitude: plain[i * 2 + 1]!,
  }))
}
