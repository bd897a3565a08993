// Imports go down, never up, and no area reaches into another: the one rule that nobody can watch over 367 pages.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

/** Upper layers first; a layer may import those behind it. */
const LAYERS = ['pages', 'components', 'common', 'store', 'api', 'platform', 'engine', 'domain']
/** Read by every layer. */
const OPEN = /^src\/(config|routes)(\.ts)?$/

const layerOf = (file) => LAYERS.find((layer) => file.startsWith(`src/${layer}/`))
const areaOf = (file) => /^src\/pages\/((?:sub\/)?[^/]+)\//.exec(file)?.[1]
const faults = []

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).map(
  (file) => `src/${file.replaceAll('\\', '/')}`,
)
for (const file of files) {
  const from = layerOf(file)
  if (!from || !/\.(ts|vue)$/.test(file) || /\.(test|demo|d)\./.test(file)) continue
  const text = readFileSync(file, 'utf8')
  for (const [, name] of text.matchAll(/(?:from|import)\s*\(?\s*'([^']+)'/g)) {
    const to = name.startsWith('@/')
      ? `src/${name.slice(2)}`
      : name.startsWith('.')
        ? relative('.', join(dirname(file), name))
        : ''
    const layer = layerOf(`${to}/`)
    if (!to || OPEN.test(to)) continue
    if (!layer) faults.push(`${file}: ${name} belongs to the start-up or to development`)
    else if (LAYERS.indexOf(layer) < LAYERS.indexOf(from))
      faults.push(`${file}: ${from} may not import from ${layer} (${name})`)
    else if (layer === 'pages' && areaOf(`${to}/`) !== areaOf(file))
      faults.push(`${file}: what two areas need belongs to components or domain (${name})`)
  }
}
if (faults.length) console.log(faults.join('\n'))
process.exit(faults.length ? 1 : 0)
