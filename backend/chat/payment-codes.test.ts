import { expect, test } from 'vitest'
import { getChat } from '@/api/chat'
import { rsaEncrypt } from '@/common/forms/password'
import { join, passwords } from '~/accounts/members'
import { book, fundOf } from '~/money/ledger'
import { pickUp } from '~/test-phone'

test('who scans a code pays its owner, and both find it in their list', async () => {
  const [ann, bob] = [join({ nickname: 'Ann' }), join({ nickname: 'Bob' })]
  passwords(ann).pay = '654321'
  book(`start ${ann.id}`, [{ from: 'outside', to: fundOf(ann, 'money'), amount: 20_00 }], { title: '', cause: '其他' })
  pickUp(ann)
  expect((await getChat.getPaymentConfirm({ id: ann.id, money: '1' })).result).toBe('不能付款给自己')
  expect((await getChat.getPaymentConfirm({ id: bob.id, money: '0.001' })).result).toMatch('最多两位小数')

  const oid = (await getChat.getPaymentConfirm({ id: bob.id, money: '12.5' })).result as string
  const form = { oid, pay_id: 1, password: rsaEncrypt('654321') || '' }
  expect([await getChat.submitPayment(form), await getChat.submitPayment(form)]).toMatchObject([
    { code: 200 },
    { code: 500 },
  ])
  expect((await getChat.checkPayment({ oid })).result).toMatchObject({ is_pay: 1, money: '12.50' })
  expect([ann.money, bob.money]).toEqual(['7.50', '12.50'])

  const paging = { page: 1, page_size: 9 }
  expect((await getChat.getPaymentRecord({ ...paging, types: 2 })).result).toMatchObject([{ nickname: 'Bob' }])
  pickUp(bob)
  expect((await getChat.getPaymentRecord({ ...paging, types: 1 })).result).toMatchObject([
    { nickname: 'Ann', money: '12.50' },
  ])
})
