/** Puts `src/common/start/entrance.ts` into index.html, with what it needs to know of the build. */
import { createHash } from 'node:crypto'
import { rmSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { doorsOf } from './doors.ts'

let config: ResolvedConfig
/** Their files are asked for together with the start-up script. */
let doors: string[]

export const entrance: Plugin = {
  name: 'entrance',
  apply: 'build',
  configResolved(resolved) {
    config = resolved
  },
  buildEnd() {
    doors = doorsOf(this, `${config.root}/src`)
  },
  transformIndexHtml: {
    order: 'post',
    async handler(html, { bundle = {} }) {
      const src = `${config.root}/src`
      const { frames, scriptHosts, tabbarList } = await drawn()
      const children = await script({
        doors: Object.fromEntries(doors.map((id) => [id.slice(src.length, -'.vue'.length), filesOf(id, bundle, html)])),
        others: filesOf(`${src}/all-pages.ts`, bundle, html),
        tabs: [...new Set(tabbarList.flatMap((path) => filesOf(`${src}${path}.vue`, bundle, html)))],
        frames: await frames(),
      })
      const hash = createHash('sha256').update(children).digest('base64')
      const policy = [
        // the app's own files, the script below, the reader of scanned codes, the map
        `script-src 'self' 'sha256-${hash}' 'wasm-unsafe-eval' ${scriptHosts}`,
        "worker-src 'self' blob:",
        "object-src 'none'",
        "base-uri 'none'",
      ]
      return withStyles(html, bundle).replace(
        /<!-- entrance.*-->/,
        () => `<meta http-equiv="Content-Security-Policy" content="${policy.join('; ')}"><script>${children}</script>`,
      )
    },
  },
}

/**
 * The styles of the start stand in the page itself: what it draws first doesn't wait for a second request. Their link
 * stays, switched off, so that no page that names them fetches them again.
 */
function withStyles(html: string, bundle: Rolldown.OutputBundle) {
  return html.replace(/<link rel="stylesheet"([^>]*) href="\/([^"]+)">/g, (link, more: string, name: string) => {
    const file = bundle[name]
    return file?.type === 'asset' && typeof file.source === 'string'
      ? `<style>${file.source}</style><link rel="stylesheet" disabled${more} href="/${name}">`
      : link
  })
}

/** What a page or the list of them needs beside the files that index.html names itself. */
function filesOf(module: string, bundle: Rolldown.OutputBundle, html: string) {
  const files = new Set<string>()
  const add = (name: string) => {
    const chunk = bundle[name]
    if (chunk?.type !== 'chunk' || files.has(`/${name}`) || html.includes(`/${name}`)) return
    files.add(`/${name}`)
    for (const style of chunk.viteMetadata?.importedCss ?? []) files.add(`/${style}`)
    chunk.imports.forEach(add)
  }
  for (const chunk of Object.values(bundle))
    if (chunk.type === 'chunk' && chunk.facadeModuleId === module) add(chunk.fileName)
  return [...files]
}

/** Drawn by the app's own parts, so that each is written once. */
async function drawn() {
  const outDir = `node_modules/.cache/frames-${process.pid}`
  await build({ logLevel: 'error', mode: config.mode, build: { ssr: 'src/frames.ts', outDir, copyPublicDir: false } })
  const made = (await import(pathToFileURL(`${outDir}/frames.js`).href)) as typeof import('../src/frames')
  rmSync(outDir, { recursive: true })
  return made
}

async function script(built: object) {
  const made = await build({
    configFile: false,
    logLevel: 'error',
    mode: config.mode,
    define: { ...config.define, BUILT: JSON.stringify(built) },
    resolve: { alias: config.resolve.alias },
    build: {
      write: false,
      minify: true,
      lib: { entry: 'src/common/start/entrance.ts', formats: ['iife'], name: 'entrance' },
    },
  })
  const [bundle] = [made].flat() as Rolldown.RolldownOutput[]
  return bundle!.output[0].code
}
