/** How the built app is cut into files, and what is asked for early: on a phone each further request costs more than its bytes. */
import type { Plugin, Rolldown } from 'vite'

/**
 * Each takes along what it needs and no earlier one has: what the app starts with, what every page stands in and calls,
 * the blocks of lists and of forms. All else comes with the pages that use it, so also the operations of an API group.
 */
export const groups = [
  { name: 'start', test: /\/src\/main\.ts$/ },
  { name: 'frame', test: /\/(components\/(frame|show)\/[^/]+\.vue|src\/common\/index\.ts)$/ },
  { name: 'lists', test: /\/components\/(list|product|news|supplier)\/[^/]+\.vue$/ },
  { name: 'forms', test: /\/components\/form\/[^/]+\.vue$/ },
].map((group, i) => ({ ...group, priority: 9 - i }))

/** Buttons say which page their click opens, so that touching one already fetches its file: see `pages.ts`. */
export const touch: Plugin = {
  name: 'touch',
  apply: 'build',
  enforce: 'pre',
  transform: (code, id) =>
    id.endsWith('.vue')
      ? code
          .replace(/@click="[^"]*('\/pages\/[\w/]+')[^"]*"/g, '$& :data-opens="$1"')
          .replace(/@click="\$t\.gotoLink\(([\w.]+)\)"/g, '$& :data-opens="$1"')
      : undefined,
}

/** Pages on which the app is entered. Their files are asked for together with the start-up script. */
const DOORS = [
  '/pages/home/index/index',
  '/pages/sub/login/login',
  '/pages/shop/shopdetail/shopdetail',
  '/pages/news/newsdetail/newsdetail',
  '/dev/small',
]

export const doors: Plugin = {
  name: 'doors',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const files = (name: string, into = new Set<string>()) => {
        const chunk = bundle[name] as Rolldown.OutputChunk | undefined
        if (!chunk || into.has(`/${name}`) || html.includes(`/${name}`)) return into
        into.add(`/${name}`)
        for (const style of chunk.viteMetadata?.importedCss ?? []) into.add(`/${style}`)
        for (const needed of chunk.imports) files(needed, into)
        return into
      }
      const pages = Object.values(bundle).flatMap((chunk) => {
        const door = DOORS.find(
          (path) =>
            chunk.type === 'chunk' && chunk.facadeModuleId?.endsWith(`${path.replace('/dev', '/dev/pages')}.vue`),
        )
        return door ? [[door, [...files(chunk.fileName)]]] : []
      })
      const ahead = `
        const doors = ${JSON.stringify(Object.fromEntries(pages))};
        for (const href of doors[location.pathname === '/' ? '${DOORS[0]}' : location.pathname] ?? []) {
          const link = document.createElement('link');
          Object.assign(link, href.endsWith('css') ? { rel: 'preload', as: 'style', crossOrigin: '' } : { rel: 'modulepreload' }, { href });
          document.head.append(link);
        }`
      return [{ tag: 'script', children: ahead.replace(/\s+/g, ' '), injectTo: 'head-prepend' }]
    },
  },
}
