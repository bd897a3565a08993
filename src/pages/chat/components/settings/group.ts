/** A group as its settings show and change it. */
import { getChat } from '@/api/chat'
import { groupProfileOf } from '@/common/chat/im'
import { useSubmit } from '@/common/forms/submits'
import { useRecord } from '@/common/lists/records'
import { toast } from '@/common/popups/toasts'
import { onEvent } from '@/engine'
import { reason } from '@/platform/answer'
import { connected } from '@/platform/messaging'

type Change = Omit<Parameters<typeof getChat.saveEditGroup>[0], 'id'>

export type GroupInHand = ReturnType<typeof useGroup>

export function useGroup(im: string) {
  const info = useRecord(() => getChat.getGroupInfo({ im }))
  onEvent('refreshChatInfo', info.reload)

  /** For all its members; only the owner may. */
  async function send(change: Change) {
    const reply = await getChat.saveEditGroup({ id: info.record.id, ...change })
    if (reply.code === 200) await info.reload()
    return reply
  }
  /** `told`: what the messaging service has to know first. When it refuses, nothing is saved. */
  const save = useSubmit((change: Change, told?: { muteAllMembers?: boolean; avatar?: string }) => ({
    async send() {
      try {
        if (told) await connected().updateGroupProfile(im, told)
      } catch (error) {
        toast(reason(error))
        return undefined
      }
      return send(change)
    },
    done: (text) => text || '编辑成功',
    next: 'stay',
  }))

  return {
    im,
    info,
    send,
    save,
    get isOwner() {
      return info.record.lord === 1
    },
    /** The messaging service knows who is an admin, and whether all are muted. */
    get profile() {
      return groupProfileOf(im)
    },
  }
}
