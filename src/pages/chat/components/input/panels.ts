/** What stands below the text: the keyboard, one of the panels, or nothing. */
import { computed, ref, watch } from 'vue'
import { keyboard } from './keyboard'

export type Panel = 'emoji' | 'tools'

/** A phone that has a keyboard shows it within this time. */
const PATIENCE = 400

export function usePanels() {
  const panel = ref<Panel>()
  /** It keeps its place until the keyboard has taken it. */
  const leaving = ref(false)
  let waiting: ReturnType<typeof setTimeout> | undefined

  function close() {
    clearTimeout(waiting)
    leaving.value = false
    panel.value = undefined
  }
  watch(
    () => leaving.value && keyboard.covers > 0,
    (there) => there && close(),
  )

  return {
    get open() {
      return leaving.value ? undefined : panel.value
    },
    get drawn() {
      return panel.value
    },
    close,
    toggle(which: Panel) {
      const isOpen = panel.value === which && !leaving.value
      close()
      if (isOpen) return
      panel.value = which
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    },
    /** The text has the focus: the keyboard comes. */
    giveWay() {
      if (!panel.value) return
      leaving.value = true
      waiting = setTimeout(close, PATIENCE)
    },
    /** As high as the keyboard, of which a part may still be there. */
    style: computed(() => ({
      height: keyboard.height ? `${Math.max(keyboard.height - keyboard.covers, 0)}px` : 'calc(226px + var(--bottom))',
    })),
  }
}
