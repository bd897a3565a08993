/**
 * Stands in index.html itself and runs before any other file has come. Asks for the files of the page that is opened and
 * for what the home page or a product's page shows, and draws something to look at meanwhile: the home page as it was last, else a frame.
 */
import { transmit } from '@/api/transmit'
import { baseUrl, fileUrl, home, signFrame } from '@/config'
import { shaped } from '@/domain/record'
import { sandbox } from '@/platform/sandbox'
import { shell } from '@/platform/shell'
import { storage } from '@/platform/storage'
import { setTheme } from '@/store/theme'
import { fetchPictures, pictureOfProduct, picturesOfHome } from './first-pictures'
import { FRONT, lastPage, release } from './last-page'

const PRODUCT = '/pages/shop/shopdetail/shopdetail'

declare global {
  /**
   * The files of the pages on which the app is entered, by path, those that all others need first, those of the tabs, and
   * the frames: `scripts/entrance.ts` puts them in.
   */
  const BUILT: {
    doors: Record<string, string[]>
    others: string[]
    tabs: string[]
    frames: { home: string; page: string }
  }
  /** Files that are needed next: `pages.ts` fetches them. */
  var nextFiles: string[] | undefined
  /** A button that was pressed before the app was there: `hand-over.ts` makes up for it. */
  var earlyTap: { x: number; y: number; text: string } | undefined
}

const { doors, others, tabs, frames } = BUILT
const path = location.pathname === '/' ? home : location.pathname
const { userInfo, baseColor, userNowPosition } = shaped(storage.read('lifeData'), {
  userInfo: { uid: '', user_key: '' },
  baseColor: '',
  userNowPosition: { latitude: 0, longitude: 0 },
})

for (const href of doors[path] ?? others) {
  const how = href.endsWith('css') ? { rel: 'preload', as: 'style', crossOrigin: '' } : { rel: 'modulepreload' }
  document.head.append(Object.assign(document.createElement('link'), how, { href }))
}

// a visitor meets the login before a tab
globalThis.nextFiles = [...((!userInfo.uid && doors['/pages/sub/login/login']) || []), ...others, ...tabs]

// the phone that a test or the sandbox panel plays
if (__DEV_PAGES__) Object.assign(sandbox, JSON.parse(sessionStorage.getItem('sandbox') ?? '{}'))
// before anything is painted. In the shell nobody knows yet whose app it is, and a picture of its own covers the start
if (!shell && !(__DEV_PAGES__ && /^(ios|android)$/.test(sandbox.platform ?? ''))) {
  ask()
  document.addEventListener('readystatechange', draw, { once: true })
}

/** What the page itself asks first: it takes this answer over when its own call is the same. */
function ask() {
  const { id, mid } = Object.fromEntries(new URLSearchParams(location.search))
  if (path === home) return call('/mobile/theme/edit', { iden: FRONT }, picturesOfHome)
  if (path !== PRODUCT || !id) return
  const { latitude, longitude } = userNowPosition
  const place = { latitude: String(latitude || ''), longitude: String(longitude || '') }
  call('/mobile/product/info', { id, ...(mid && { mid }), ...place }, pictureOfProduct)
}

function call(path: string, fields: Record<string, string>, pictures: (result: unknown) => string[]) {
  const call = { method: 'POST', path, fields, uid: userInfo.uid } as const
  const answer = transmit(call, userInfo.user_key, { baseUrl, signFrame })
  globalThis.firstCall = { call, answer }
  answer
    .then((response) => response.clone().json())
    .then(({ result }) => fetchPictures(pictures(result), fileUrl))
    .catch(() => {}) // whoever takes the answer over hears of it
}

function draw() {
  setTheme(baseColor)
  addEventListener('click', ({ target, clientX: x, clientY: y }) => {
    const button = (target as Element).closest('#frame button, #last-page button')
    if (button) globalThis.earlyTap = { x, y, text: button.textContent }
  })
  const last = lastPage()
  if (path === home && last.release === release() && last.uid === userInfo.uid)
    document.body.insertAdjacentHTML('beforeend', `<section id="last-page" class="page">${last.markup}</section>`)
  else document.getElementById('app')!.innerHTML = path === home ? frames.home : frames.page
}
