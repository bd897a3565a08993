/** What members change of what others see of them. */
import { getUser } from '@/api/user'
import { show } from '@/common/popups/popups'
import { getUserInfo } from '@/common/session/session'
import TextFrame from './text-frame.vue'

/** Answers when the whole app knows the change. */
export async function saveProfile(change: Parameters<typeof getUser.saveUserInfo>[0]) {
  const reply = await getUser.saveUserInfo(change)
  if (reply.code === 200) await getUserInfo()
  return reply
}

export const changeNickname = () =>
  show(TextFrame, {
    title: '编辑昵称',
    placeholder: '请输入昵称',
    icon: 'icon-[mingcute--user-3-line]',
    max: 6,
    tooLong: '昵称最多六个中文',
    send: (nickname) => saveProfile({ nickname }),
  })
