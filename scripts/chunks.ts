/** How the built app is cut into files: on a phone each further request costs more than its bytes. */
import type { Plugin } from 'vite'

/**
 * Each takes along what it needs and no earlier one has: what the app starts with, what its home page shows, the other
 * blocks that most pages stand in, what pop-ups stand on, the blocks of forms. All else comes with the pages that use it,
 * so also the operations of an API group, what draws codes, and the stepper, which a product's sheet needs without the
 * rest of a form.
 */
export const groups = [
  { name: 'start', test: /\/src\/main\.ts$/ },
  { name: 'home', test: /\/src\/pages\/home\/index\/index\.vue$/ },
  { name: 'blocks', test: /\/src\/components\/(frame|show|list|product)\/(?!qr-code)[^/.]+\.vue$/ },
  // small enough for every page: a question needs no form to be asked
  { name: 'popups', test: /\/src\/common\/popups\/(pop-(box|frame|sheet)|confirm-dialog|choice-sheet)\.vue$/ },
  { name: 'forms', test: /\/src\/components\/form\/(?!count-stepper)[^/.]+\.vue$/ },
].map((group, i) => ({ ...group, priority: 9 - i }))

/** Buttons say which page their click opens, so that touching one already fetches its file: see `pages.ts`. */
const touch: Plugin = {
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

/** A template looks for `$api` in its component first. That takes it whole, and all groups into the first files. */
const operations: Plugin = {
  name: 'operations',
  apply: 'build',
  enforce: 'post',
  transform: (code) => code.replace(/\("\$api" in _ctx \? _ctx\.\$api : [\w$]+\(([\w$]+)\)\)/g, '$1'),
}

/**
 * Chromium compiles all functions of these files while they load, beside the main thread, not one by one at their first
 * call. Worth it where many of them run on the first two pages: the rest only take memory.
 */
const compiled: Plugin = {
  name: 'compiled',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && ['home', 'shopdetail'].includes(file.name))
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}

export const lean = [touch, operations, compiled]
