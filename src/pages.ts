import type { Component } from 'vue'
import { type Address, parse } from '@/engine/address'
import { release } from './common/start/last-page'
import { $configInfo } from './config'

/** A page's file is its route path. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!**/components/**'])

export async function loadPage(path: string): Promise<Component> {
  const load = files[`.${path}.vue`] ?? (() => import('./pages/unbuilt.vue'))
  return (await load()).default
}

/**
 * Fetches what is tapped first, the tabs and a product, and from now on the page of each button that is touched: its file
 * is on the way before the finger has left.
 */
export function fetchAhead() {
  addEventListener('pointerdown', ({ target }) => {
    const { opens } = (target as Element).closest<HTMLElement>('[data-opens]')?.dataset ?? {}
    if (opens) fetchPage(parse(opens).path)
  })
  for (const path of [...$configInfo.tabbarList, '/pages/shop/shopdetail/shopdetail']) fetchPage(path)
}
/** Whoever opens the page is told when it can't be had. */
const fetchPage = (path: string) => void files[`.${path}.vue`]?.().catch(() => {})

/** A page's file can't be had. With a new release those of this one are gone: then the app starts anew on that page. */
export async function notLoaded({ fullPath }: Address) {
  if (await released()) location.assign(fullPath)
}

/** Whether the server has another version of the app by now. */
async function released() {
  const page = await fetch('/', { cache: 'no-store' }).catch(() => undefined)
  return !!page?.ok && !(await page.text()).includes(release())
}
