import { reactive } from 'vue'
import type { Reply } from '@/api/request'
import { ahead, show } from '@/common'
import type { Id } from '@/domain/record'
import { perPage } from '@/engine'

const sheet = ahead(() => import('@/components/form/comment-sheet.vue'))

interface Wanted {
  placeholder: string
  max?: number
  action?: string
  missing?: string
  done?: string
  send: (text: string) => Promise<Reply<unknown>>
}

/**
 * Asks for a comment on something, or for an answer to one, and sends it; true once it was sent. What was typed before is
 * there when the page asks for the same again.
 */
export const useCommenting = perPage(() => {
  const drafts: Record<string, { text: string }> = reactive({})
  return (about: Id, to: Id | undefined, wanted: Wanted) => {
    const key = `${about}/${to ?? ''}`
    drafts[key] ??= { text: '' }
    return show(sheet, { draft: drafts[key], ...wanted })
  }
})
