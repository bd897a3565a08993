import { getJob, type job } from '@/api/job'
import { useSubmit } from '@/common'

/** Takes a job of one's own offline, or brings it online again. */
export const useShowing = (changed: () => unknown) =>
  useSubmit(({ id, is_show }: Pick<typeof job, 'id' | 'is_show'>) => ({
    confirm: { content: `是否确认切换为“${is_show ? '下线' : '上线'}”状态`, confirmText: '立即切换' },
    send: () => getJob.showPostList({ id, is_show: is_show ? 0 : 1 }),
    done: '切换成功',
    next: changed,
  }))
