import type { Component } from 'vue'
import type { Address } from '@/engine/address'
import { sayOffline } from './common/popups/offline'
import { $configInfo } from './config'

/** A page's file is its route path. */
const files = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', '!**/components/**'])

export async function loadPage(path: string): Promise<Component> {
  const load = files[`.${path}.vue`] ?? (() => import('./pages/unbuilt.vue'))
  return (await load()).default
}

/** Fetches ahead what is tapped first: the tabs and a product. */
export const prefetchPages = () =>
  Promise.allSettled([...$configInfo.tabbarList, '/pages/shop/shopdetail/shopdetail'].map(loadPage))

/** A page could not be opened. With a new release the files of this one are gone: then the app starts anew on that page. */
export async function notOpened({ fullPath }: Address) {
  if (await released()) location.assign(fullPath)
  else sayOffline()
}

/** Whether the server has another version of the app by now. */
async function released() {
  const running = document.querySelector('script[type=module][src]')?.getAttribute('src') ?? ''
  const page = await fetch('/', { cache: 'no-store' }).catch(() => undefined)
  return !!page?.ok && !(await page.text()).includes(running)
}
