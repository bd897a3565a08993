/**
 * Which of two columns the next cards go to, 0 for the left one. When the left column is `taller` by some pixels, the
 * right one gets the first cards until it has caught up, and the other way round; then they take turns.
 */
export function columnsFor(taller: number, cards: number) {
  const shorter = taller > 0 ? 1 : 0
  const first = taller >= 600 ? 4 : taller >= 350 ? 3 : taller > -350 ? 1 : taller > -600 ? 2 : 4
  return Array.from({ length: cards }, (_, n) => (n < first || (n - first) % 2 ? shorter : 1 - shorter))
}
