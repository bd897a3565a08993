/** What tests and tools find in every build but the release: pages under "/dev/" and a few hooks on the window. */
import type { Component } from 'vue'
import { getUser } from '@/api/user'
import { LOGIN } from '@/common/session/session'
import { type Options, open, type Path, type RouteRecord, type Samples, settled } from '@/engine'
import { build } from '@/engine/address'
import { routes } from '@/routes'
import { $uStore } from '@/store'
import { openSandbox } from './sandbox'

declare global {
  interface Window {
    /** The built pages, with a sample query where they need one. */
    __routes: string[]
    /** Opens an address in place of all pages and waits until it is settled. */
    __go(address: string): Promise<void>
    /** Signs in as the member of the demo world who has this number; with a new one as somebody who has just joined. */
    __as(phone: string): Promise<void>
    /** The operations of the server without a page. */
    __api(): Promise<typeof import('@/api')>
    /** Messaging without a chat page. */
    __im(): Promise<typeof import('./im')>
    /** Asked before every navigation in place of the app's own guard. */
    __guard?: Options['guard']
  }
}

openSandbox()

const files = import.meta.glob<{ default: Component }>('./pages/*.vue')
const routeOf = (file: string): [string, RouteRecord] => [file.replace('./pages', '/dev').slice(0, -4), { title: '' }]
/** Tab pages for the tests of the engine; they show its bench. */
const tabs: Record<string, RouteRecord> = {
  '/dev/tab1': { title: '', tab: true },
  '/dev/tab2': { title: '', tab: true },
}

/** Pages of the route table that only development has. */
const TRIALS: Record<string, string> = {
  '/pages/sub/text/text': './pages/device.vue',
  '/pages/sub/text/live': './pages/player.vue',
}

/** The app with the pages of development in it, and with a guard that a test can take over. */
export const extended = (options: Options): Options => ({
  ...options,
  routes: { ...options.routes, ...Object.fromEntries(Object.keys(files).map(routeOf)), ...tabs },
  async load(path) {
    const file = files[TRIALS[path] ?? `./pages${path in tabs ? '/bench' : path.replace('/dev', '')}.vue`]
    if (!file) return options.load(path)
    await import('@/all-pages') // with the classes of all
    return (await file()).default
  },
  guard: (...asked) => (window.__guard ?? options.guard)(...asked),
})

const built = import.meta.glob(['/src/pages/**/*.vue', '!**/components/**'])
const queries = import.meta.glob<{ samples?: Samples }>('/src/pages/**/queries.ts', { eager: true })
const samples: Samples = Object.assign({}, ...Object.values(queries).map((area) => area.samples))
window.__routes = (Object.keys(routes) as Path[])
  .filter((one) => `/src${one}.vue` in built || one in TRIALS)
  .sort((a, b) => Number(a === LOGIN) - Number(b === LOGIN)) // the login page signs out: it comes last
  .map((one) => build(one, samples[one]).fullPath)
window.__go = async (address) => {
  await open(address, 'replaceAll')
  await settled()
}
window.__api = () => import('@/api')
window.__im = () => import('./im')
window.__as = async (tel) => {
  const reply = await getUser.appDunReg({ tel, access_token: tel, openid: tel })
  if (reply.code !== 200) throw new Error(String(reply.result))
  $uStore('userInfo', reply.result)
  $uStore('isLogin', true)
}
