import { getForm } from '@/api/form'
import { type Check, useSubmit } from '@/common'
import { gotoBack } from '@/common/links'
import type { Id } from '@/domain/record'
import { replace } from '@/engine'

/** Sends what was filled in, and goes on to the cashier where that costs something. `kept`: it is no longer unsaved. */
export const useFilling = (id: Id, checks: () => Check[], values: () => Record<string, string>, kept: () => unknown) =>
  useSubmit(() => ({
    checks: checks(),
    confirm: '是否确认提交？',
    once: true,
    send: () => getForm.addFormField({ ...values(), id }),
    also: kept,
    done: '提交成功',
    after: 1500,
    next: (order) =>
      typeof order === 'boolean' || !order ? gotoBack() : replace('/pages/pay/payment/payment', { id: order }),
  }))
