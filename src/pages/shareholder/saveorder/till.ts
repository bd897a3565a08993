import { computed, reactive, ref } from 'vue'
import type { payChannel } from '@/api/pay'
import { getShareholder } from '@/api/shareholder'
import { show, toast, useRecord, useSubmit } from '@/common'
import { pointsOffer } from '@/common/shop/points'
import { loadSellCart } from '@/common/shop/selling'
import CouponSheet from '@/components/order/coupon-sheet.vue'
import { pay } from '@/components/pay/paying'
import { isUsable, reckon } from '@/domain/checkout'
import { fen, yuan } from '@/domain/money'
import type { Id } from '@/domain/record'
import { open, perPage, replace, useQuery } from '@/engine'
import { store } from '@/store'

type Channel = typeof payChannel
/** The money comes from the customer: by a code that is scanned, or a transfer that is proved. */
const AT_TILL = ['pay_code', 'wechat_code', 'alipay_code', 'offline']
/** Nothing is brought, and nothing taken from a balance. */
const OVER_THE_COUNTER = { sum_mail: yuan(0), address: null, money_dk: { user_money: yuan(0) } }

/** What the page's address asks to sell, and for whom. */
function saleOf({
  types,
  uid,
  money,
  id: id_str,
  isGudong,
}: Record<'types' | 'uid' | 'money' | 'id' | 'isGudong', string>) {
  const { staffRechargeIndex, staffRechargeAdd, staffRechargeOrder, staffSaveOrder, ...goods } = getShareholder
  const is_gudong = isGudong || 0
  const payIden = (channel?: Channel) => ({ pay_iden: channel?.iden ?? '' })
  if (types === '1')
    return {
      label: '充值金额',
      question: '是否确认充值？',
      preview: () => staffRechargeIndex({ uid, is_gudong }),
      save: (channel?: Channel) =>
        staffRechargeAdd({ uid, money, is_gudong, pay_id: channel?.id ?? '', ...payIden(channel) }),
    }
  if (types === '2')
    return {
      label: '出单金额',
      question: '是否确认下单？',
      preview: () => staffRechargeOrder({ uid, money, is_gudong }),
      save: (channel?: Channel) => staffSaveOrder({ uid, money, is_gudong, ...payIden(channel) }),
    }
  const cart = { uid, id_str, is_operator: 1, operator_types: is_gudong } as const
  return {
    question: '是否确认下单？',
    preview: () => goods.confirmOrderInfo(cart),
    save: (channel: Channel | undefined, less: { is_integral: 0 | 1; red_id: Id }) =>
      goods.saveOrderInfo({ ...cart, ...less, ...payIden(channel) }),
  }
}

/** A sale at the till until it is paid: what it costs the customer, what comes off, and how the money is taken. */
export const useTill = perPage(() => {
  const query = useQuery('/pages/shareholder/saveorder/saveorder')
  const { label, question, save, ...sale } = saleOf(query)
  const preview = useRecord(sale.preview)
  const offer = computed(() => preview.record)

  const usesPoints = ref(false)
  const red_id = ref<Id>('')
  const channel = ref<Channel>()
  const channels = computed(() => offer.value.pay.filter(({ iden }) => AT_TILL.includes(iden)))
  const usable = computed(() => offer.value.red.filter(isUsable))
  async function chooseCoupon() {
    red_id.value =
      (await show(CouponSheet, { coupons: offer.value.red, chosen: red_id.value, waives: true })) ?? red_id.value
  }

  const sums = computed(() => {
    const choice = { red_id: red_id.value, less: usesPoints.value ? 'points' : '', collects: false } as const
    return reckon({ ...offer.value, ...OVER_THE_COUNTER }, choice)
  })
  const due = computed(() => (label ? fen(query.money) : sums.value.due))
  const bill = computed(() => {
    if (label) return [{ label, money: query.money }]
    const { coupon, points } = sums.value
    const off = (label: string, sum: number) => (sum > 0 ? [{ label, money: yuan(sum), sign: '-' as const }] : [])
    return [
      { label: '商品总额', money: offer.value.sum_original_price },
      ...off('其他优惠', fen(offer.value.offer)),
      ...off(`${store.baseConfig.shop.integral_cn || '积分'}抵扣`, points),
      ...off('优惠券折扣', coupon),
    ]
  })

  /** The saved order. From then on only the way to pay can be chosen. */
  const order = ref('')
  const submit = useSubmit(() => ({
    checks: order.value ? [] : [[!due.value || channel.value, '请选择支付方式']],
    confirm: order.value ? undefined : question,
    async send() {
      if (order.value) return { code: 200 as const, result: order.value }
      const { points, coupon } = sums.value
      return save(channel.value, { is_integral: points ? 1 : 0, red_id: coupon ? red_id.value : '' })
    },
    also(saved) {
      order.value = saved
      if (!label) void loadSellCart()
    },
    refused: preview.reload,
    async next(id) {
      if (!/^\d+$/.test(id)) return (await open(id, 'replace')) || toast(id)
      if (!channel.value) return replace('/pages/pay/payment/payment', { id, is_operate: 1 })
      const types = query.types === '1' ? 'staffRecharge' : 'staffOrder'
      return pay({ types, order_id: id, channel: channel.value, sure: true })
    },
  }))

  return reactive({
    preview,
    channels,
    channel,
    usesPoints,
    /** In words; nothing when the customer's points are worth nothing here. */
    points: computed(() => !label && pointsOffer(offer.value.integral)),
    coupons: computed(() => (label ? [] : offer.value.red)),
    /** How many of them can be used here. */
    usable: computed(() => usable.value.length),
    chooseCoupon,
    sums,
    bill,
    due,
    order,
    submit,
  })
})
