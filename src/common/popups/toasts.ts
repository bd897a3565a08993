/** Short messages above everything, and the cover while something runs. */
import { reactive, ref, shallowReactive, shallowRef } from 'vue'
import { type Page, top } from '@/engine'

export interface Toast {
  title?: string
  icon?: 'none' | 'success' | 'error'
  /** Milliseconds; when not given, as long as the text takes to be read. */
  duration?: number
  /** Called when the toast has stood for `duration`, or for 500 ms when none is given; not when its page has ended. */
  success?: () => void
}

/** The message that stands now; drawn by toast-host. */
export const message = shallowRef<Toast>()
let ending: ReturnType<typeof setTimeout> | undefined

export function toast(what: string | Toast = '') {
  const now = typeof what === 'string' ? { title: what } : what
  const { title = '', icon = 'none', duration, success } = now
  const reading = 1500 + 60 * Math.max(title.length - 15, 0)
  clearTimeout(ending)
  message.value = title || icon !== 'none' ? now : undefined
  ending = setTimeout(() => {
    message.value = undefined
  }, duration ?? reading)
  if (success) top()?.timer(success, duration ?? 500, false)
}

/** What covers a page, the newest last; drawn by popup-host. */
export const coversOf = (page: Page) => page.shared(covers)
const covers = () => shallowReactive<{ text: string }[]>([])

/** How many actions of a page are on their way; popup-host draws a line for them. */
export const sendingOf = (page: Page) => page.shared(sending)
const sending = () => ref(0)

/** Covers the page, but not its way back, with a message while the work runs. `say` changes the message. */
export async function loading<T>(
  text: string,
  work: Promise<T> | ((say: (text: string) => void) => Promise<T>),
): Promise<T> {
  const page = top()
  const cover = reactive({ text })
  const run = typeof work === 'function' ? work((text) => Object.assign(cover, { text })) : work
  if (!page) return run
  const all = coversOf(page)
  all.push(cover)
  try {
    return await page.wait(run)
  } finally {
    all.splice(all.indexOf(cover), 1)
  }
}
