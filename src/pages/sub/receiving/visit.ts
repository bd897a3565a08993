import { computed, reactive, watch } from 'vue'
import { getReceiving } from '@/api/receiving'
import { fromRow, useRecord } from '@/common'
import { gotoBack } from '@/common/links'
import { getUserInfo } from '@/common/session/session'
import { useOrderActions } from '@/components/order/actions'
import { buttonsOf, type OrderButton, withMain } from '@/domain/order-buttons'
import { same } from '@/domain/record'
import { onReturn, perPage, top, usePage, useQuery } from '@/engine'
import { store } from '@/store'
import { visitForms } from './visit-forms'

/** What a link can ask for: another visit, or none after all. */
const ASKED: Partial<Record<string, string[]>> = { 1: ['askAftercare'], 2: ['cancelAftercare', 'dropAftercare'] }

/** The visit that a page shows to its buyer or its worker, shared by its blocks. */
export const useVisit = perPage(() => {
  const { id, animation = '' } = useQuery('/pages/sub/receiving/receiving_detail')
  const loaded = fromRow(useRecord(() => getReceiving.getReceivingOrderInfo({ id })))
  onReturn(loaded.reload)
  const page = usePage()

  const isBuyers = computed(() => same(loaded.record.uid, store.userInfo.id))
  /** The owner of the institution may look on. */
  const isWorkers = computed(() => !isBuyers.value && store.userInfo.is_receiving > 0)
  const view = computed(() => (isBuyers.value ? 'detail' : isWorkers.value ? 'visit' : 'other'))
  /** Both sides first of all want to reach the other, as long as nothing else is due. */
  const buttons = computed(() =>
    withMain(buttonsOf(loaded.record, view.value, store.userInfo.is_receiving)).map((button) =>
      button.does === 'call' ? { ...button, text: '联系' } : button,
    ),
  )

  const run = useOrderActions(async (does) => {
    if (does === 'transfer') return gotoBack()
    if (does) return loaded.reload()
    const code = await loaded.renew(getReceiving.getReceivingOrderInfo.quietly({ id }))
    if (code && code !== 200 && page === top()) await gotoBack() // a colleague has it
  }, visitForms)
  const act = (button: OrderButton) => run(loaded.record, button)
  watch(
    () => loaded.state === 'ready',
    () => {
      if (view.value === 'other') void getUserInfo() // somebody may have become a worker just now
      const button = buttons.value.find(({ does }) => ASKED[animation]?.includes(does))
      if (button) void act(button)
    },
    { once: true },
  )

  return reactive({ loaded, order: computed(() => loaded.record), isBuyers, isWorkers, buttons, act })
})
