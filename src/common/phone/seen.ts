import { onMounted, onScopeDispose } from 'vue'
import { onHide, onShow, usePage } from '@/engine'

/**
 * Tells whenever the page comes to the front or leaves it, also with the whole app: what plays there goes on, or rests.
 */
export function onSeen(run: (seen: boolean) => unknown) {
  const { state } = usePage()
  const turned = () => state.shown && run(!document.hidden)
  if (state.shown) onMounted(() => run(!document.hidden)) // a block that has come later
  onShow(() => run(!document.hidden))
  onHide(() => run(false))
  document.addEventListener('visibilitychange', turned)
  onScopeDispose(() => document.removeEventListener('visibilitychange', turned))
}
