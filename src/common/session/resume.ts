import { getJob, type resume } from '@/api/job'
import { sayOffline } from '@/common/popups/offline'
import { confirm } from '@/common/popups/popups'
import { push } from '@/engine'
import { store } from '@/store'

/**
 * The user's résumé, to be sent. Without a name and a picture there is none, and the user is asked to complete it: `open`
 * leads there, `stay` is for who would rather not.
 */
export async function resumeToSend(open: typeof push = push, stay?: () => unknown): Promise<typeof resume | undefined> {
  const { code, result } = await getJob.getResumeDetail({ id: store.userInfo.id })
  if (code === 0) sayOffline()
  if (code !== 200) return undefined
  if (result.nickname && result.avatar) return result
  const content = '当前简历未完善，请先完善简历'
  if (await confirm({ content, confirmText: '立即完善', cancelText: '暂不完善' }))
    await open('/pages/job/my_resume/my_resume')
  else await stay?.()
  return undefined
}
