/** The home page as it was drawn last. index.html shows it at the next start until the app is there. */
import { shaped } from '@/domain/record'
import { storage } from '@/platform/storage'

/** The layout of the home page, as the server knows it. */
export const FRONT = 'home3'

const nothing = {
  /** The build that has drawn it: no other knows its classes. */
  release: '',
  /** Whose it is; a visitor's has none. */
  uid: '',
  markup: '',
}

export const lastPage = () => shaped(storage.read('lastPage'), nothing)
export const keepLastPage = (page?: typeof nothing) => storage.write('lastPage', page)

/** What this build is called: its first script, whose name changes with all that it loads. */
export const release = () => document.querySelector('script[type=module][src]')?.getAttribute('src') ?? ''
