import { type Ref, watch } from 'vue'
import { glide } from '@/common/phone/motion'

/** Keeps the chosen entry of a strip or a column in its middle. */
export function useCentred(box: Readonly<Ref<HTMLElement | null>>, chosen: () => unknown) {
  watch(
    [box, chosen],
    ([now], [before]) => {
      const entry = now?.querySelector<HTMLElement>('[aria-selected=true]')
      if (!now || !entry) return
      now.scrollTo({
        left: entry.offsetLeft - (now.clientWidth - entry.offsetWidth) / 2,
        top: entry.offsetTop - (now.clientHeight - entry.offsetHeight) / 2,
        behavior: before ? glide() : 'instant',
      })
    },
    { flush: 'post' },
  )
}
