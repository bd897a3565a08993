import { getJob, type resume } from '@/api/job'
import { sayOffline } from '@/common/popups/offline'
import { confirm } from '@/common/popups/popups'
import { push } from '@/engine'
import { store } from '@/store'

/** A résumé without a name and a picture is none yet. `open` leads on to it, `stay` is for who would rather not. */
export async function askToComplete(open: typeof push = push, stay?: () => unknown) {
  const content = '当前简历未完善，请先完善简历'
  const agreed = await confirm({ content, confirmText: '立即完善', cancelText: '暂不完善' })
  if (agreed) await open('/pages/job/my_resume/my_resume')
  else if (agreed === false) await stay?.()
}

/** The user's résumé, to be sent; who has none is asked to complete it. */
export async function resumeToSend(...ways: Parameters<typeof askToComplete>): Promise<typeof resume | undefined> {
  const { code, result } = await getJob.getResumeDetail({ id: store.userInfo.id })
  if (code === 0) sayOffline()
  if (code !== 200) return undefined
  if (result.nickname && result.avatar) return result
  await askToComplete(...ways)
  return undefined
}
