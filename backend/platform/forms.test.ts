import { expect, test } from 'vitest'
import { getForm } from '@/api/form'
import { pickUp } from '~/test-phone'

test.each([
  ['an offer that nobody makes', { id: 9, tel: '15400000001', vaule: '卧室' }, '请选择您的需求'],
  ['no number', { id: 9, tel: '1540000', vaule: '厨房' }, '您的手机号码格式不正确'],
  [
    'a moment in milliseconds',
    { id: 7, occasion: '婚礼', day: 1_798_000_000_000, phone: '1' },
    '哪一天有误，请重新填写',
  ],
  ['something missing', { id: 7, occasion: '婚礼', phone: '1' }, '请提交哪一天'],
  [
    'a fee that nobody pays',
    { id: 8, stall: '竹编', goods: '手作', session: '周六上午', photos: 'a.webp' },
    '请先登录',
  ],
])('a visitor can send a form, but not with %s', async (_, form, refusal) => {
  pickUp()
  expect(await getForm.addFormField({ id: 9, tel: '15400000001', vaule: ';这周内' })).toMatchObject({ result: true })
  expect(await getForm.addFormField(form as { id: number })).toMatchObject({ result: refusal })
  expect(await getForm.getFormFieldHistory({ id: 9, page: 1, page_size: 10 })).toMatchObject({ result: { data: [] } })
})
