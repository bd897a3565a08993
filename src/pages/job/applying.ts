import { getJob } from '@/api/job'
import { useSubmit } from '@/common'
import { resumeToSend } from '@/common/job/resume'
import { checkisLogin } from '@/common/session/session'
import type { Id } from '@/domain/record'

/** Sends the user's résumé to the company that offers a job. */
export function useApplying() {
  const apply = useSubmit((id: Id) => ({
    confirm: { content: '是否确认发送我的简历', confirmText: '立即发送' },
    send: async () => (await resumeToSend()) && getJob.sendMyResume({ id }),
    done: '发送简历成功',
    next: 'stay',
  }))
  return (id: Id) => checkisLogin() && apply(id)
}
