import { getJob } from '@/api/job'
import { toggle } from '@/common'
import type { Id } from '@/domain/record'

const KINDS = { company: 1, resume: 2, job: 3, fair: 4 } as const

/** Puts what a page shows among the user's favourites, or takes it out. Companies and résumés go by their owners' ids. */
export const keep = (kind: keyof typeof KINDS, id: Id, row: { is_collect: number }) =>
  toggle({
    row,
    mark: 'is_collect',
    send: () => getJob.submitCollect({ id, type: KINDS[kind] }),
    done: ['收藏成功', '取消收藏成功'],
  })
