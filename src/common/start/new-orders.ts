/** Rings for a merchant while new orders wait. */
import { getSupplier } from '@/api/supplier'
import { $configInfo } from '@/config'
import { store } from '@/store'
import ownSound from './new-order.wav'

const EVERY = 6000

export function ringForNewOrders() {
  const sound = new Audio($configInfo.newOrderSound || ownSound)
  sound.playbackRate = 2 // spoken alerts are long
  setInterval(async () => {
    const { isLogin, userInfo } = store
    if (!isLogin || userInfo.is_supplier !== 1 || userInfo.is_voice !== 1) return
    const reply = await getSupplier.supplierVoice.quietly()
    if (reply.code === 200 && waiting(reply.result)) sound.play().catch(() => {}) // refused before the first touch
  }, EVERY)
}

const waiting = (result: unknown) => (Array.isArray(result) ? result.length > 0 : !!result)
