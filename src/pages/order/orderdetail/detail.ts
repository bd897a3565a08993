import { computed, reactive, watch } from 'vue'
import { getOrder, paymentOffer } from '@/api/order'
import { getQw } from '@/api/qw'
import { getSupplier } from '@/api/supplier'
import { fromRow, useRecord } from '@/common'
import { gotoBack } from '@/common/links'
import { useOrderActions } from '@/components/order/actions'
import { type OrderInfo, orderInfo, type orderRow } from '@/domain/order'
import { buttonsOf, type OrderButton } from '@/domain/order-buttons'
import { KIND } from '@/domain/product'
import { same } from '@/domain/record'
import { onReturn, perPage, replace, useQuery } from '@/engine'
import { payType } from '@/platform/payment'
import { store } from '@/store'

/** Who looks at an order. `sales` looks after the customer who has placed it. */
export type Viewer = 'buyer' | 'merchant' | 'rider' | 'keeper' | 'sales' | 'other'

/** As whom an address asks for an order. */
function askedAs({ userId, sub, type }: { userId: string; sub: string; type: string }): Viewer {
  if (userId) return 'sales'
  if (sub) return sub === 'supplier' ? 'merchant' : 'rider'
  return type === 'lifting' ? 'keeper' : 'buyer'
}

/** What the buyer is most likely to want stands last; it leads, where no button takes the order further. */
const withMain = (buttons: OrderButton[]) =>
  buttons.some(({ plain }) => !plain)
    ? buttons
    : buttons.map((button, i) => ({ ...button, plain: i < buttons.length - 1 }))

/** The order that a page shows, for whoever has opened it, shared by its blocks. */
export const useOrderDetail = perPage(() => {
  const query = useQuery('/pages/order/orderdetail/orderdetail')
  const { id, userId } = query
  const as = askedAs(query)

  const loaded = fromRow(useRecord(load, orderInfo))
  async function load() {
    const reply = await (as === 'sales'
      ? getQw.qw_pendant_order_info({ userId, id })
      : as === 'merchant'
        ? getSupplier.getSupplierOrderDetails({ id })
        : getOrder.getOrderDetail({ id }))
    const isCard = reply.code === 200 && reply.result.types === KIND.giftCard
    if (isCard) await replace('/pages/shop/gift_card/card_order_detail', { id: reply.result.id })
    return reply
  }
  onReturn(loaded.reload)

  /** A link may be opened by anybody; what only the buyer can do is offered to nobody else. */
  const viewer = computed((): Viewer => {
    const { uid, rider_uid } = loaded.record
    const me = store.userInfo.id
    if (as !== 'buyer' || same(uid, me)) return as
    return same(rider_uid, me) ? 'rider' : 'other'
  })

  const buttons = computed((): OrderButton[] => {
    if (viewer.value === 'rider') return buttonsOf(loaded.record, 'rider', store.userInfo.id)
    return viewer.value === 'buyer' ? withMain(buttonsOf(loaded.record, 'detail')) : []
  })

  /** How long it can still be paid. */
  const payment = useRecord(
    () =>
      buttons.value.some(({ does }) => does === 'pay')
        ? getOrder.getOrderPayment({ id, pay_type: payType() })
        : undefined,
    paymentOffer,
  )
  watch(() => loaded.record, payment.reload)

  const run = useOrderActions((does) => (does === 'cancel' || does === 'cancelErrand' ? gotoBack() : loaded.reload()))
  const act = (button: OrderButton, rows?: (typeof orderRow)[]) => run(loaded.record, button, rows)

  return reactive({
    loaded,
    order: computed((): OrderInfo => loaded.record),
    viewer,
    buttons,
    secondsLeft: computed(() => payment.record.time),
    /** Doctors' pages keep the code of a home service to themselves. */
    hidesServiceCode: !!query.is_center,
    act,
  })
})
