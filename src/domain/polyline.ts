import type { Spot } from './mapview'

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
