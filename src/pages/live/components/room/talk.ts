/** What is said in the live room of a page. */
import { watch } from 'vue'
import type { roomInfo } from '@/api/live'
import { makeCard } from '@/common/chat/cards'
import { newID } from '@/common/chat/sending'
import { toast } from '@/common/popups/toasts'
import { after } from '@/domain/after'
import { same } from '@/domain/record'
import { onUnload } from '@/engine'
import { type Answer, reason } from '@/platform/answer'
import { type Content, connected, type Letter, type Message, messaging } from '@/platform/messaging'
import { clearLiveMessage, pushLiveMessage, store } from '@/store'

/** Says something to a room. The same letter sent again arrives once. */
export async function tell(im: string, letter: Letter): Promise<Answer<Message>> {
  try {
    return { value: await connected().sendMessage(`GROUP${im}`, letter) }
  } catch (error) {
    return { failed: reason(error) || '发送失败' }
  }
}
export const letter = (content: Content): Letter => ({ ID: newID(), content })

/** How long after a failure the room is entered again. */
const PAUSE = 3000

/** The rooms in which pages take part. Two may be in the same one: it is left with the last of them. */
const entered: string[] = []
function leave(im: string) {
  entered.splice(entered.indexOf(im), 1)
  if (entered.includes(im)) return
  messaging()
    ?.leaveRoom(im)
    .catch(() => {}) // then the line is gone, and the room with it
}

/** Takes part in the room as long as the page is open, also after the line was broken. Viewers say that they have come. */
export function useRoomTalk(room: () => Pick<typeof roomInfo, 'im' | 'uid'>) {
  let known = ''
  let left = false

  async function join() {
    const { im, uid } = room()
    if (left || !im || !store.im.isSdkReady) return
    try {
      await connected().joinRoom(im)
    } catch {
      await after(PAUSE)
      return join()
    }
    if (known === im) return
    if (known) leave(known)
    entered.push(im)
    if (left) return leave(im)
    known = im
    clearLiveMessage()
    if (same(uid, store.userInfo.id)) return
    const { value, failed } = await tell(im, letter(makeCard('liveTip', '进入直播间', {})))
    if (value) pushLiveMessage(value)
    else if (failed) toast(failed)
  }

  watch([() => room().im, () => store.im.isSdkReady], join, { immediate: true })
  onUnload(() => {
    left = true
    if (known) leave(known)
    if (!entered.length) clearLiveMessage() // else another page still shows them
  })
}
