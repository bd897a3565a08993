/** A shop's own categories stand on as many levels as its pages show. */
const LEVELS = 3

interface Branch<T> {
  id: number
  z: readonly T[]
}
const levelsOf = <T extends Branch<T>>(branches: readonly T[]): number =>
  branches.length && 1 + Math.max(...branches.map(({ z }) => levelsOf(z)))

/**
 * The categories below which another one can stand: never those below itself, and only where all that it holds still
 * finds a level. A new one holds nothing.
 */
export function parentsFor<T extends Branch<T>>(tree: readonly T[], moved?: T, level = 1): T[] {
  if (level + 1 + levelsOf(moved?.z ?? []) > LEVELS) return []
  return tree
    .filter(({ id }) => id !== moved?.id)
    .map((category) => ({ ...category, z: parentsFor(category.z, moved, level + 1) }))
}

/** The one with this id, on whatever level. */
export function categoryIn<T extends Branch<T>>(tree: readonly T[], id: number): T | undefined {
  for (const category of tree) {
    const found = category.id === id ? category : categoryIn(category.z, id)
    if (found) return found
  }
  return undefined
}
