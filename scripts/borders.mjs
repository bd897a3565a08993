// Imports go down, never up, and no area reaches into another: the one rule that nobody can watch over 367 pages.
import { readFileSync } from 'node:fs'
import { filesIn, pathOf, report } from './faults.mjs'

/** Upper layers first; a layer may import those behind it. */
const LAYERS = ['pages', 'components', 'common', 'store', 'api', 'platform', 'engine', 'domain']
/** Read by every layer. */
const OPEN = /^src\/(config|routes)(\.ts)?$/

const layerOf = (file) => LAYERS.find((layer) => file.startsWith(`src/${layer}/`))
const areaOf = (file) => /^src\/pages\/((?:sub\/)?[^/]+)\//.exec(file)?.[1]
const faults = []

for (const file of filesIn('src')) {
  const from = layerOf(file)
  if (!from || !/\.(ts|vue)$/.test(file) || /\.(test|demo|d)\./.test(file)) continue
  const text = readFileSync(file, 'utf8')
  for (const [, name] of text.matchAll(/(?:from|import)\s*\(?\s*'([^']+)'/g)) {
    const to = pathOf(name, file)
    const layer = layerOf(`${to}/`)
    if (!to || OPEN.test(to)) continue
    if (!layer) faults.push(`${file}: ${name} belongs to the start-up or to development`)
    else if (LAYERS.indexOf(layer) < LAYERS.indexOf(from))
      faults.push(`${file}: ${from} may not import from ${layer} (${name})`)
    else if (layer === 'pages' && areaOf(`${to}/`) !== areaOf(file))
      faults.push(`${file}: what two areas need belongs to components or domain (${name})`)
  }
}

// In the demo backend files of all areas use each other, but never in a circle: one of them would start without the rest.
const uses = new Map(
  filesIn('backend')
    .filter((file) => /(?<!\.test)\.ts$/.test(file))
    .map((file) => {
      const loaded = readFileSync(file, 'utf8').matchAll(/^(?:import|export) (?!type )(?:[^'"]* from )?'([^']+)'/gm)
      return [file, Array.from(loaded, ([, name]) => `${pathOf(name, file).replace(/\.ts$/, '')}.ts`)]
    }),
)
/** The shortest way from a file back to itself. */
function circleOf(file) {
  const ways = [[file]]
  const met = new Set()
  for (const way of ways)
    for (const next of uses.get(way.at(-1)) ?? []) {
      if (next === file) return way
      if (!met.has(next)) ways.push([...way, next])
      met.add(next)
    }
  return []
}
const told = new Set()
for (const file of uses.keys()) {
  const circle = circleOf(file)
  if (circle.length && !circle.some((one) => told.has(one)))
    faults.push(`${[...circle, file].join(' → ')}: a circle of imports`)
  for (const one of circle) told.add(one)
}

report(faults)
