import type { Id } from './record'

interface Place {
  latitude: Id
  longitude: Id
}
/** For sorting by distances: the nearest first, and last what is not known. */
export const nearer = (a: number, b: number) => (a < 0 || b < 0 ? b - a : a - b)

/** "480m", "1.5km". */
export const distanceText = (metres: number) =>
  metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`

const angle = (degrees: Id) => (Number(degrees) * Math.PI) / 180

/** Kilometres between two places, to a tenth of a metre; -1 when one of them is not known. */
export function kilometres(from: Place, to: Place) {
  if (![from.latitude, from.longitude, to.latitude, to.longitude].every(Number)) return -1
  const [north, other] = [angle(from.latitude), angle(to.latitude)]
  const half =
    Math.sin((north - other) / 2) ** 2 +
    Math.cos(north) * Math.cos(other) * Math.sin((angle(from.longitude) - angle(to.longitude)) / 2) ** 2
  return Number((2 * 6378.137 * Math.asin(Math.sqrt(half))).toFixed(4))
}
