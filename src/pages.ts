import type { Component } from 'vue'
import { type Address, parse } from '@/engine/address'
import { release } from './common/start/last-page'

/**
 * Pages on which the app is entered. It starts with their classes (`styles/main.css`), and index.html asks for their files;
 * all others wait for those of all pages.
 */
const doors = import.meta.glob<{ default: Component }>([
  './pages/home/index/index.vue',
  './pages/news/newsdetail/newsdetail.vue',
  './pages/shop/shopdetail/shopdetail.vue',
  './pages/sub/login/login.vue',
])

export async function loadPage(path: string): Promise<Component> {
  const file = `.${path}.vue`
  const load = doors[file] ?? (await import('./all-pages')).files[file] ?? (() => import('./pages/unbuilt.vue'))
  return (await load()).default
}

/**
 * Fetches what is tapped first, a product and the tabs, and from now on the page of each button that is touched: its file
 * is on the way before the finger has left. `fetchCode` is the engine's, which then opens them without waiting.
 */
export function fetchAhead(fetchCode: (path: string) => Promise<unknown>) {
  // whoever opens the page is told when it can't be had
  const fetchPage = (path: string) => void fetchCode(path).catch(() => {})
  addEventListener('pointerdown', ({ target }) => {
    const { opens } = (target as Element).closest<HTMLElement>('[data-opens]')?.dataset ?? {}
    if (opens) fetchPage(parse(opens).path)
  })
  fetchPage('/pages/shop/shopdetail/shopdetail')
  void import('./styles/pages.css').catch(() => {}).then(fetchNext)
}

/** Only into the browser's cache: the code of a tab takes memory, and is run soon enough when the tab is touched. */
async function fetchNext() {
  for (const file of globalThis.nextFiles ?? [])
    await fetch(file, { priority: 'low' })
      .then((response) => response.arrayBuffer())
      .catch(() => {})
}

/** A page's file can't be had. With a new release those of this one are gone: then the app starts anew on that page. */
export async function notLoaded({ fullPath }: Address) {
  if (await released()) location.assign(fullPath)
}

/** Whether the server has another version of the app by now. */
async function released() {
  const page = await fetch('/', { cache: 'no-store' }).catch(() => undefined)
  return !!page?.ok && !(await page.text()).includes(release())
}
