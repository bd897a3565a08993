/** Pages without a browser, for the unit tests of what pages call. */

import { vi } from 'vitest'
import { createApp, effectScope } from 'vue'
import { pageKey } from '@/engine/hooks'
import { Page, type RouteRecord } from '@/engine/page'

/** A page that stands in front. */
export function newPage(record: RouteRecord = { title: '' }) {
  vi.stubGlobal('window', globalThis)
  const events = new EventTarget()
  for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const)
    vi.stubGlobal(name, events[name].bind(events))
  const page = new Page({ path: '/page', query: {}, fullPath: '/page' }, record, {}, false)
  void page.show()
  page.stands()
  return page
}

/** Runs something as the setup of a component on the page would. */
export function setUp<T>(page: Page, setup: () => T) {
  const scope = effectScope()
  void page.closed.then(() => scope.stop())
  return scope.run(() => createApp({}).provide(pageKey, page).runWithContext(setup)) as T
}
