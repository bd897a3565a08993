/** What tests and tools find in every build but the release: pages under "/dev/" and a few hooks on the window. */
import type { Component } from 'vue'
import { getUser } from '@/api/user'
import { open, type Path, settled } from '@/engine'
import { routes } from '@/routes'
import { $uStore } from '@/store'
import { samples } from './samples'
import { openSandbox } from './sandbox'

declare global {
  interface Window {
    /** The built pages, with a sample query where they need one. */
    __routes: string[]
    /** Opens an address in place of all pages and waits until it is settled. */
    __go(address: string): Promise<void>
    /** Signs in as a member of the demo world. */
    __as(phone: string): Promise<void>
  }
}

openSandbox()

const files = import.meta.glob<{ default: Component }>('./pages/*.vue')
const path = (file: string) => file.replace('./pages', '/dev').replace('.vue', '')

export const devRoutes = Object.fromEntries(Object.keys(files).map((file) => [path(file), { title: '' }]))
export const loadDevPage = async (wanted: string) =>
  (await files[wanted.replace('/dev', './pages').concat('.vue')]!()).default

const built = import.meta.glob(['/src/pages/**/*.vue', '!**/components/**'])
window.__routes = (Object.keys(routes) as Path[])
  .filter((one) => `/src${one}.vue` in built)
  .map((one) => `${one}${samples[one] ?? ''}`)
window.__go = async (address) => {
  await open(address, 'replaceAll')
  await settled()
}
window.__as = async (username) => {
  const reply = await getUser.usernameLogin({ username, password: 'tavrin123', quhao: '86' })
  if (reply.code !== 200) throw new Error(String(reply.result))
  $uStore('userInfo', reply.result)
  $uStore('isLogin', true)
}
