import { computed, reactive, watch } from 'vue'
import { getOrder } from '@/api/order'
import { getUser } from '@/api/user'
import { useRecord } from '@/common/lists/records'
import { getUserInfo } from '@/common/session/session'
import type { OrderInfo } from '@/domain/order'
import { stateOf } from '@/domain/order-buttons'
import { onReturn, onShow } from '@/engine'
import { $uStore, store } from '@/store'
import { readLayout } from './cards'

/** An order in one line; nothing of one without goods. */
const lineOf = (order: OrderInfo) => {
  const { id, update_time: time, product } = order
  const status = stateOf(order, 'buyer')
  return product.slice(0, 1).map(({ title, piclink }) => ({ id, status, time, title, piclink, number: product.length }))
}

/** What the page shows: as it was last, until the answers are there. Its fields follow them: read them, don't take them out. */
export function useMine() {
  const layout = useRecord(() => getUser.getUserInfoFlag())
  const orders = useRecord(() => getOrder.getOrderList({ is_pay: 1, page_size: 5 }))
  onShow(getUserInfo)
  onReturn(() => Promise.all([layout.reload(), orders.reload()])) // a new role brings other tools

  const now = computed(() => ({
    layout: layout.state === 'ready' ? layout.record : store.mine.layout,
    orders: orders.state === 'ready' ? orders.record.flatMap(lineOf) : store.mine.orders,
  }))
  watch(
    () => layout.state === 'ready' && orders.state === 'ready' && now.value,
    (fresh) => fresh && $uStore('mine', fresh),
  )

  return reactive({
    layout: computed(() => readLayout(now.value.layout.flag)),
    tools: computed(() => now.value.layout.member_tool),
    orders: computed(() => now.value.orders),
    /** The cards come together: a late one would push the others away under the finger. */
    state: computed(() => {
      if (store.mine.layout.flag) return 'ready'
      return layout.state === 'ready' ? (orders.state === 'loading' ? 'loading' : 'ready') : layout.state
    }),
    fault: computed(() => layout.fault),
    reload: () => Promise.all([getUserInfo(), layout.reload(), orders.reload()]),
  })
}
