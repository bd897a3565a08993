/** What `.vue` files use without importing it: a closed list of names, and all shared blocks. */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename } from 'node:path'

/** Everything else is imported by name. */
export const names = {
  vue: ['computed', 'nextTick', 'reactive', 'ref', 'shallowRef', 'useTemplateRef', 'watch', 'watchEffect'],
  '@/engine': [
    'ask',
    'emit',
    'onBackPressed',
    'onEvent',
    'onHide',
    'onPageScroll',
    'onReachBottom',
    'onReady',
    'onReturn',
    'onShow',
    'onUnload',
    'perPage',
    'push',
    'pushTab',
    'replace',
    'replaceAll',
    'useInterval',
    'usePage',
    'useQuery',
    'useTimeout',
  ],
  '@/common': [
    '$t',
    'confirm',
    'fromRow',
    'loading',
    'openRow',
    'pickOne',
    'preview',
    'show',
    'toggle',
    'useChoice',
    'usePagedList',
    'useRecord',
    'useSubmit',
  ],
  '@/common/chat/im': ['$imSdk', 'ensureImReady'],
  '@/api': [/** @type {[string, string]} */ (['*', '$api'])], // all of it behind one name
  '@/store': ['$uStore', 'store'],
}

/** Blocks outside `src/components`. */
export const further = ['popups/pop-box', 'popups/pop-frame', 'popups/pop-sheet', 'map/map-view'].map(
  (name) => `src/common/${name}.vue`,
)

/** The file of each block, and its name in templates: `<filter-tabs>` is FilterTabs. */
export const blocks = () =>
  readdirSync('src/components', { recursive: true, encoding: 'utf8' })
    .filter((file) => /(?<!\.demo)\.vue$/.test(file))
    .map((file) => `src/components/${file.replaceAll('\\', '/')}`)
    .concat(further)
    .map((file) => ({
      file,
      name: basename(file, '.vue').replace(/(?:^|-)(\w)/g, (_, first) => first.toUpperCase()),
    }))

const TYPES = 'src/types/auto-imports.d.ts'

/** Tells the type check about both. */
export function writeTypes() {
  const known = Object.entries(names).flatMap(([from, all]) =>
    all.map((name) =>
      typeof name === 'string' ? [name, `typeof import('${from}').${name}`] : [name[1], `typeof import('${from}')`],
    ),
  )
  const text = `// written by scripts/names.mjs
import type { UnwrapRef } from 'vue'

declare global {
${known.map(([name, type]) => `  const ${name}: ${type}`).join('\n')}
}
declare module 'vue' {
  interface ComponentCustomProperties {
${known.map(([name, type]) => `    readonly ${name}: UnwrapRef<${type}>`).join('\n')}
  }
  interface GlobalComponents {
${blocks()
  .map(({ file, name }) => `    ${name}: typeof import('../../${file}')['default']`)
  .join('\n')}
  }
}
`
  if (!existsSync(TYPES) || readFileSync(TYPES, 'utf8') !== text) writeFileSync(TYPES, text)
}
