/** What neighbours do together. */
import { expect, test } from '@playwright/test'
import { enter, open, payByWechat, tap } from './members'

test('three people are signed up for an activity and paid for once, also when paying was broken off', async ({
  page,
}) => {
  await enter(page)
  await open(page, '/pages/sub/activity/activity_list')
  await page.getByRole('article').nth(3).scrollIntoViewIfNeeded() // what is far below isn't drawn
  await page.getByText('包粽子').tap()
  await expect(page.getByText('选择日期').first()).toBeVisible()
  await tap(page, '立即报名')
  for (const [name, card] of [
    ['沈青', '11010519491231002X'],
    ['沈白', '330105199901010017'],
    ['沈小满', '330105201506010025'],
  ] as const) {
    await page.getByPlaceholder('请输入您的真实姓名').fill(name)
    await page.getByPlaceholder('请输入您的身份证号').fill(card)
    await page.getByPlaceholder('请输入您的联系方式').fill('15400000001')
    await tap(page, '添加报名者')
    await tap(page, '立即添加')
    await expect(page.getByRole('button', { name: `删除${name}` })).toBeVisible()
  }
  await expect(page.getByText('需支付')).toHaveText(/75.00/)

  await page.getByRole('radio', { name: '余额支付' }).tap()
  await tap(page, '提交报名')
  await tap(page, '确认提交')
  await page.getByRole('dialog').getByRole('button', { name: '我再想想' }).tap() // no pay password yet
  await payByWechat(page, '提交报名', '确认提交')
  const orders = await page.evaluate(async () => {
    const { getOrder } = await window.__api()
    return (await getOrder.getOrderList({ page: 1, page_size: 9 })).result
  })
  const product = [{ piclink: expect.not.stringContaining('@') }] // an activity has several pictures, its order the first
  expect(orders).toMatchObject([{ status: '已支付', sum_number: 3, product }])
})
