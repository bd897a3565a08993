import { ref } from 'vue'
import { getOrder, type OrderSaveForm, type orderConfirmInfo } from '@/api/order'
import type { payChannel } from '@/api/pay'
import { useSubmit } from '@/common'
import type { Check } from '@/common/forms/submits'
import { pay } from '@/components/pay/paying'
import { type Fen, yuan } from '@/domain/money'
import { open, replace } from '@/engine'
import { getCartNumber } from '@/store'

interface Plan {
  checks: Check[]
  form: () => OrderSaveForm
  /** Without one the cashier asks for it. */
  channel: typeof payChannel | undefined
  /** What the server has offered, and what is left to pay of it. */
  offer: Pick<typeof orderConfirmInfo, 'cart' | 'is_ycxt'>
  due: Fen
  /** The server said no: its offer may not hold any more, such as a coupon that has been used elsewhere. */
  refused: () => unknown
}

/** Makes an order of what is in the cart, once, and pays it. */
export function useSaving(plan: () => Plan) {
  /** The saved order, or the page to go on with. From then on only the way to pay can be chosen. */
  const order = ref('')
  const submit = useSubmit(() => {
    const { checks, form, channel, offer, due, refused } = plan()
    return {
      checks: order.value ? [] : checks,
      send: async () => (order.value ? { code: 200, result: order.value } : getOrder.saveOrderInfo(form())),
      also: (saved) => {
        order.value = saved
        void getCartNumber()
      },
      refused,
      next: (id) => {
        if (!Number(id)) return open(id, 'replace')
        if (!channel) return replace('/pages/pay/payment/payment', { id })
        const about = { title: offer.cart.map(({ info }) => info.shop_title).join('、'), sum: yuan(due) }
        return pay({ order_id: id, channel, is_ycxt: offer.is_ycxt, sure: true, about })
      },
    }
  })
  return { order, submit }
}
