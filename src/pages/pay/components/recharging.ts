import { computed, reactive } from 'vue'
import { getPay } from '@/api/pay'
import { show, useRecord, useSubmit } from '@/common'
import ChannelSheet from '@/components/pay/channel-sheet.vue'
import { pay } from '@/components/pay/paying'
import { fen, isAmount, yuan } from '@/domain/money'
import { payType } from '@/platform/payment'

/** Puts money into a fund, the balance when none is named: an amount that is offered, or any other. */
export function useRecharge(cate?: string) {
  const offer = useRecord(() => getPay.getRechargeInfo({ pay_type: payType() }))
  const form = reactive({
    money: '',
    /** Typed, whatever is offered. */
    own: false,
    agreed: false,
  })
  /** What comes with the amount, if it is one of those that are offered. */
  const option = computed(() =>
    form.own ? undefined : offer.record.recharge_money.find(({ price }) => fen(price) === fen(form.money)),
  )

  const submit = useSubmit(() => ({
    checks: [
      [!offer.record.protocol.id || form.agreed, '请先阅读并同意相关协议'],
      [isAmount(form.money), '请填写充值金额', 'money'],
      [offer.record.pay.length, '当前支付列表为空'],
    ],
    next: async () => {
      const { money } = form
      const money_id = option.value?.id
      const sum = yuan(fen(money))
      const channel = await show(ChannelSheet, { of: offer.record.pay, sum, action: '立即充值' })
      return channel && pay({ types: 'recharge', money, money_id, cate, channel, about: { title: '充值', sum } })
    },
  }))
  return reactive({ offer, form, option, submit })
}
