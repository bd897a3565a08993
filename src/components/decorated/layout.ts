import { computed, reactive, shallowRef, watch, watchEffect } from 'vue'
import { getPage } from '@/api/page'
import { useRecord } from '@/common/records'
import { arrange, type Theme, themeInfo } from '@/domain/decorated'
import { shaped } from '@/domain/record'
import { type Page, perPage, usePage } from '@/engine'
import { storage } from '@/platform/storage'
import { store } from '@/store'

/** The page that the app opens on: its last layout stays on the phone, and the next start shows it at once. */
const FRONT = 'home3'
const kept = () => shaped(storage.read(FRONT), themeInfo)

/** How many of a product the user has in the cart: the one thing in a layout that isn't the same for everybody. */
const OWN = 'card_number'
const textOf = (theme?: Theme) => JSON.stringify(theme, (key, value) => (key === OWN ? undefined : value))

/** A decorated page by its key, with its blocks sorted. The fields follow the page: read them, don't take them out. */
export function useLayout(iden: string) {
  const page = usePage()
  const asked = useRecord(() => getPage.getPageModuleInfo({ iden }))
  const theme = shallowRef(iden === FRONT ? kept() : asked.record)

  watch(
    () => asked.state === 'ready' && textOf(asked.record),
    (text) => {
      if (!text || text === textOf(theme.value)) return // the same as last time: nothing is drawn anew
      theme.value = JSON.parse(text)
      if (iden === FRONT) storage.write(FRONT, theme.value)
    },
  )
  watchEffect(() => {
    if (page.state.shown && theme.value.id) document.title = theme.value.title || store.baseConfig.shop.title
  })

  return reactive({
    theme,
    blocks: computed(() => arrange(theme.value, iden)),
    state: computed(() => (theme.value.id ? 'ready' : asked.state)),
    reload: asked.reload,
  })
}

/** Waits until a page is in front, so that nothing comes over another; for ever when the page has ended. */
export const inFront = (page: Page) => new Promise<void>((resolve) => page.timer(resolve, 0, false))

/** The place for which the page shows merchants; nothing until its head knows one. */
export const usePlace = perPage(() => shallowRef<{ province: string; city: string }>())
