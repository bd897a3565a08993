/** Rings for a merchant while new orders wait. */
import type { Ref } from 'vue'
import { getSupplier } from '@/api/supplier'
import { $configInfo } from '@/config'
import ownSound from './new-order.wav'

const EVERY = 6000

export function ringForNewOrders(wanted: Readonly<Ref<boolean>>) {
  const sound = new Audio($configInfo.newOrderSound || ownSound)
  sound.playbackRate = 2 // spoken alerts are long
  setInterval(async () => {
    if (!wanted.value) return
    const reply = await getSupplier.supplierVoice.quietly()
    if (reply.code === 200 && waiting(reply.result)) sound.play().catch(() => {}) // refused before the first touch
  }, EVERY)
}

const waiting = (result: unknown) => (Array.isArray(result) ? result.length > 0 : !!result)
