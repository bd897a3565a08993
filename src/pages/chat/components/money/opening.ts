/** What a tap on the card of a red packet or a transfer does. */
import { getChat, type transferOrder } from '@/api/chat'
import { ahead, loading, show, toast } from '@/common'
import { groupProfileOf } from '@/common/chat/im'
import { sayReceipt } from '@/common/chat/sending'
import { sayOffline } from '@/common/popups/offline'
import { publicName } from '@/domain/person'
import { push, top } from '@/engine'
import { getNowRedStatus, store } from '@/store'

const packetPopup = ahead(() => import('./packet-popup.vue'))

/** Lets the user draw from a packet, or shows who has. `id`: its number, as the card has it. */
export async function openPacket(conversationID: string, id: string) {
  const page = top()
  const isGroup = conversationID.startsWith('GROUP')
  const order = await loading('加载中', async () =>
    isGroup && (await isForbidden(conversationID)) ? undefined : find(id),
  )
  if (!order || page !== top()) return
  if (order.status === 2) return toast('已过期')
  const isOwn = order.username === store.userInfo.username
  if (!order.is_red && !isOwn && order.types === 1) {
    const drawn = () => {
      void sayReceipt(conversationID, isGroup ? 'groupred' : 'userred', id, receiptOf(order, '领取了', '红包'))
      void getNowRedStatus()
    }
    if (!(await show(packetPopup, { order, isGroup, drawn }))) return
    void getNowRedStatus() // others may have emptied it
  }
  await push('/pages/chat/wechat/redinfo', { id })
}

/** Shows a transfer, which can be taken or given back there. */
export async function openTransfer(conversationID: string, id: string) {
  const page = top()
  const order = await loading('加载中', find(id))
  if (order && page === top()) await push('/pages/chat/wechat/transferinfo', { id, chat: conversationID })
}

async function find(oid: string) {
  const { code, result } = await getChat.getNowRedInfo({ oid })
  if (code === 0) sayOffline()
  if (code !== 200) return undefined
  if (result.is_red || result.status === 2) void getNowRedStatus() // its card may not know yet
  return result
}

/** A group can keep its ordinary members from taking packets. Why nothing opens has been said. */
async function isForbidden(conversationID: string) {
  const im = conversationID.slice('GROUP'.length)
  if ((groupProfileOf(im)?.selfInfo.role ?? 'Member') !== 'Member') return false
  const { code, result } = await getChat.getGroupInfo({ im })
  if (code === 0) sayOffline()
  if (code !== 200) return true
  if (result.is_red === 1) toast('管理员已禁抢红包')
  return result.is_red === 1
}

/** The line that the chat keeps of it. */
export function receiptOf(order: typeof transferOrder, done: '领取了' | '退还了', what: string) {
  const { userInfo: me } = store
  return `${publicName(me) || me.im}${done}${publicName(order)}的${what}`
}
