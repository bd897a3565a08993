import { $configInfo, atServer, fileUrl, home } from '@/config'
import { type Id, same } from '@/domain/record'
import { back, open, type Page, push, replace, stack } from '@/engine'
import { decode } from '@/engine/address'
import { device } from '@/platform/device'
import { store } from '@/store'

/** The first tab: where the app begins, and where nothing else leads. */
export const HOME = home
const HOW = { 0: 'pushTab', 1: 'replace', 2: 'replaceAll' } as const

/** Opens a link that the server, a code or a message holds: a phone number, a web address or a page of the app. */
export function gotoLink(link: string | undefined) {
  const text = link?.trim() ?? ''
  const [, number] = /^tel:([^:]+)/i.exec(text) ?? []
  if (number) device.call(number)
  else if (/^https?:/i.test(text)) void push('/pages/sub/webview/webview', { url: text })
  else if (text) void open(text)
}

/** Goes back; opens the home page where there is nothing to return to. */
export async function gotoBack(pages = 1) {
  if (!(await back(pages || 1))) await open(HOME, 'replaceAll')
}

/** Closes all that lies above such a page; answers whether there is one. */
export async function backTo(path: string, isMeant: (query: Page['query']) => boolean) {
  const steps = [...stack()].reverse().findIndex((page) => page.path === path && isMeant(page.query))
  return steps > 0 && back(steps)
}

/**
 * Closes this page and shows another, for what is done with. If that one lies below, what is above it is closed: nobody
 * goes back through the same page twice.
 */
export const returnTo: typeof replace = async (path, ...query) => {
  const [{ id } = {}] = query as [{ id?: Id }?]
  const isMeant = (query: Page['query']) => id === undefined || same(query.id ?? '', id)
  return (await backTo(path, isMeant)) || replace(path, ...query)
}

/** Opens the home page. 0: as a tab, 1: in place of this page, 2: in place of all pages. */
export const gotoHome = (mode: keyof typeof HOW = 0) => open(HOME, HOW[mode])

/** The query that a text holds: pairs without a key or a value are left out. */
export function urlParse(text: string): Record<string, string> {
  const pairs = [...text.matchAll(/[?&]([^?&=]+)=([^?&=]+)/g)]
  return Object.fromEntries(pairs.map(([, key = '', value = '']) => [decode(key), decode(value)]))
}

/**
 * The query of a page with what a scanned code packs into one value: `scene` holds a query, `q` a whole link. Both
 * arrive encoded once or more, depending on who printed the code.
 */
export function unpack({ scene = '', q = '', ...query }: Readonly<Record<string, string | undefined>>) {
  const link = decodeAll(q)
  return { ...query, ...urlParse(`?${link.slice(link.indexOf('?') + 1)}`), ...urlParse(`?${decodeAll(scene)}`) }
}

/** Undoes every layer of encoding. */
export function decodeAll(text: string): string {
  const next = decode(text)
  return next === text ? text : decodeAll(next)
}

/** Address of a picture that the server names by its path; the default picture where there is none. */
export function getImgUrl(path: string | null | undefined): string {
  if (!path || path === 'null') return atServer($configInfo.defaultPicture)
  if (/\/api\/(resource\/image|imteam|ewm)/.test(path) && !path.includes('http'))
    return `${store.baseConfig.shop.wx_mobile_web}${path}`
  return fileUrl(path)
}
