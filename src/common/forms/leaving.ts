import { onScopeDispose } from 'vue'
import { gotoBack } from '@/common/links'
import { confirm } from '@/common/popups/popups'
import { onBackPressed, type Page, usePage } from '@/engine'
import { store } from '@/store'

/** Asks what is kept on a page whether a visitor has typed there: it is still wanted once they have signed in. */
const byVisitor = () => new Set<() => boolean>()
export const hasVisitorTyped = (page: Page) => [...page.shared(byVisitor)].some((changed) => changed())

/**
 * Whoever turns back with something `changed` and unsaved is asked first. Answers the same for buttons that lead away. With
 * `save` the question is whether to save, which then leads away by itself.
 */
export function useUnsaved(changed: () => boolean, leave: () => unknown, save?: () => unknown) {
  const question = {
    content: '修改还没有保存，确定离开吗？',
    confirmText: '离开',
    cancelText: '继续编辑',
    danger: true,
  }
  const turn = async () => {
    if (!changed()) return leave()
    if (!save) return (await confirm(question)) && leave()
    return (await confirm({ content: '是否确认保存', confirmText: '保存', cancelText: '不保存' })) ? save() : leave()
  }
  if (!store.isLogin) usePage().shared(byVisitor).add(changed)
  onBackPressed(() => {
    if (!changed()) return undefined
    void turn()
    return true
  })
  // the browser asks by itself when its tab is closed
  const hold = (event: Event) => changed() && event.preventDefault()
  addEventListener('beforeunload', hold)
  onScopeDispose(() => removeEventListener('beforeunload', hold))
  return turn
}

/** The same for the form of a page. Answers what to call once the form is as it is stored: loaded, or saved. */
export function useKept(form: () => unknown, save?: () => unknown) {
  let kept = JSON.stringify(form())
  useUnsaved(() => JSON.stringify(form()) !== kept, gotoBack, save)
  return () => {
    kept = JSON.stringify(form())
  }
}
