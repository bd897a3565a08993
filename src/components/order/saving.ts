import { ref } from 'vue'
import { getOrder, type OrderSaveForm } from '@/api/order'
import type { payChannel } from '@/api/pay'
import { useSubmit } from '@/common'
import type { Check } from '@/common/forms/submits'
import { pay } from '@/components/pay/paying'
import { open, replace } from '@/engine'
import { getCartNumber } from '@/store'

interface Plan {
  checks: Check[]
  form: () => OrderSaveForm
  /** Without one the cashier asks for it. */
  channel: typeof payChannel | undefined
  is_ycxt: number
}

/** Makes an order of what is in the cart, once, and pays it. */
export function useSaving(plan: () => Plan) {
  /** The saved order, or the page to go on with. From then on only the way to pay can be chosen. */
  const order = ref('')
  const submit = useSubmit(() => {
    const { checks, form, channel, is_ycxt } = plan()
    return {
      checks: order.value ? [] : checks,
      send: async () => (order.value ? { code: 200, result: order.value } : getOrder.saveOrderInfo(form())),
      also: (saved) => {
        order.value = saved
        void getCartNumber()
      },
      next: (id) => {
        if (!Number(id)) return open(id, 'replace')
        if (!channel) return replace('/pages/pay/payment/payment', { id })
        return pay({ order_id: id, channel, is_ycxt, sure: true })
      },
    }
  })
  return { order, submit }
}
