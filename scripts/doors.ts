/** The doors: pages on which the app is entered, those that `src/pages.ts` names itself. */
import { readFileSync } from 'node:fs'
import type { Rolldown } from 'vite'

export function doorsOf(build: Rolldown.PluginContext, src: string) {
  const { dynamicallyImportedIds = [] } = build.getModuleInfo(`${src}/pages.ts`) ?? {}
  const doors = dynamicallyImportedIds.filter((id) => /\/src\/pages\/.+\//.test(id))
  const bare = unstyled(build, [`${src}/main.ts`, ...doors])
  if (bare.length) build.error(`The first pages may show these, so src/styles/main.css must name their folder: ${bare}`)
  return doors
}

/** What these modules can lead to without the list of all pages, and without its classes. */
function unstyled(build: Rolldown.PluginContext, modules: string[]) {
  const sources = readFileSync('src/styles/main.css', 'utf8').matchAll(/@source "\.\.([^*"]*)(\/\*\.vue)?"/g)
  const styled = Array.from(sources, ([, folder, flat]) => new RegExp(`/src${folder}/${flat ? '[^/]' : '.'}+$`))
  const reached = new Set(modules)
  for (const id of reached) {
    if (/\/src\/(all-pages\.ts|dev\/)/.test(id)) continue
    const { importedIds = [], dynamicallyImportedIds = [] } = build.getModuleInfo(id) ?? {}
    for (const next of [...importedIds, ...dynamicallyImportedIds]) reached.add(next)
  }
  return [...reached].filter((id) => /\/src\/(?!dev\/).*\.vue$/.test(id) && !styled.some((one) => one.test(id)))
}
