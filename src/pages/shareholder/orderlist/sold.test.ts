import { expect, test } from 'vitest'
import { refundable } from '@/domain/instalments'
import { orderInfo } from '@/domain/order'
import { KIND } from '@/domain/product'
import { shaped } from '@/domain/record'
import { buyerOf, phasesOf } from './sold'

test.each([
  [{ uid_cn: 'shenqing(13800138000)', uid_nick: '沈青' }, '沈青', '13800138000'],
  [{ uid_cn: '沈青（13800138000）', uid_nick: '' }, '沈青', '13800138000'],
  [{ uid_cn: '(13800138000)', uid_nick: '' }, '---', '13800138000'],
  [{ uid_cn: '沈青', uid_nick: '' }, '沈青', '---'],
])('%j has bought it', (told, name, tel) => {
  expect(buyerOf({ ...told, tel: '' })).toEqual({ name, tel })
})

test('of a contract what was paid and hasn’t come back can be asked for; each instalment says how far it is', () => {
  const order = shaped(
    {
      ...{ types: KIND.contract, status: '已付二期款', return_order: '500' },
      ...{ contract_phase1: '1000', contract_phase2: '2000', contract_phase3: '3000.50' },
      ...{
        contract_time1: 1798074000,
        contract_pay1: '对公账户',
        contract_time2: 1798074000,
        contract_pay2: '门店现金',
      },
      ...{ contract_pay3: '微信收款' },
    },
    orderInfo,
  )
  expect(refundable(order)).toBe(2500_00)
  expect(phasesOf(order).map(({ name, state }) => `${name} ${state.slice(0, 9)}`)).toEqual([
    '一期款 已支付(对公账户)',
    '二期款 已支付(门店现金)',
    '三期款 待审核(微信收款)',
  ])
})
