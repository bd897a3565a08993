/** Paying, each time by a member who has just joined and bought a membership for 19.90. */
import { expect, type Page, test } from '@playwright/test'
import { choosePin, enter, open, picture, recharge, tap, typePin } from './members'

/** Opens the cashier; answers the order. */
async function order(page: Page) {
  await enter(page)
  const id = await page.evaluate(async () => {
    const { getUser } = await window.__api()
    return String((await getUser.getVipSystemOrder({ id: 1 })).result)
  })
  await open(page, `/pages/pay/payment/payment?id=${id}`)
  await expect(page.getByText('19.90')).toBeVisible()
  return id
}
const money = (page: Page) =>
  page.evaluate(async () => {
    const { getUser } = await window.__api()
    const { result } = await getUser.getUserInfo()
    return (result as { money: string }).money
  })
async function expectPaid(page: Page, id: string) {
  await expect(page).toHaveURL(new RegExp(`/orderlist\\?id=${id}$`))
  await open(page, `/pages/pay/paystatus/paystatus?id=${id}`)
  await expect(page.getByText('订单支付成功！')).toBeVisible()
}

test('the balance pays with the right password only, which is set on the way', async ({ page }) => {
  const id = await order(page)
  await recharge(page, 50)
  await page.getByRole('radio', { name: '余额支付' }).tap()
  await tap(page, '确认支付')
  await choosePin(page, '246810')

  await tap(page, '确认支付')
  await expect(page.getByRole('dialog')).toContainText(/订单编号：\d+\s*￥19\.90/)
  await typePin(page, '246811')
  await expect(page.getByText('支付密码错误')).toBeVisible()
  expect(await money(page)).toBe('50.00')
  await tap(page, '确认支付')
  await typePin(page, '246810')
  await expectPaid(page, id)
  expect(await money(page)).toBe('30.10')
})

test('a payment app that never answers is not asked twice: the server knows whether the money is there', async ({
  page,
}) => {
  const id = await order(page)
  const asked: string[] = []
  page.on('request', (request) => request.url().endsWith('/order_pay/pay') && asked.push(request.url()))
  const pay = async (outcome: 'cancelled' | 'nothing' | 'silent') => {
    await page.evaluate((payment) => Object.assign(window.__sandbox, { payment }), outcome)
    await tap(page, '确认支付')
    await tap(page, '立即支付')
  }
  await page.getByRole('radio', { name: '微信支付' }).tap()
  await pay('cancelled')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await pay('nothing')
  await tap(page, '尚未付款')
  await pay('silent')
  await expectPaid(page, id)
  await expect(page.getByText('微信支付')).toBeVisible()
  expect(asked).toHaveLength(3)
})

for (const state of ['已支付', '已取消'])
  test(`an order that is ${state} on another phone says so, and wants no money`, async ({ page }) => {
    const id = await order(page)
    const pays = state === '已支付'
    const asked = await page.evaluate(
      async ({ id, pays }) => {
        const { getOrder, getPay } = await window.__api()
        const reply = pays ? await getPay.submitOrderPay({ id, pay_id: 2 }) : await getOrder.cancelOrder({ id })
        return JSON.stringify(reply.result)
      },
      { id, pays },
    )
    if (pays) await page.request.post('/api/dev/pay', { data: asked })
    await page.getByRole('radio', { name: '微信支付' }).tap()
    await tap(page, '确认支付')
    await tap(page, '立即支付')
    await expect(page.getByText(`订单${state}`, { exact: true }).first()).toBeVisible()
    await expect(page.getByText('确认支付')).toBeHidden()
  })

test('a transfer is proved by a picture, and nothing more can be paid while that is looked at', async ({ page }) => {
  const id = await order(page)
  await page.getByRole('radio', { name: '线下转账' }).tap()
  await tap(page, '确认支付')
  await tap(page, '立即支付')
  await tap(page, '提交凭证')
  await expect(page.getByText('请上传付款凭证')).toBeVisible()
  await picture(page, '上传图片')
  await tap(page, '提交凭证')
  await expect(page.getByText('提交成功')).toBeVisible()
  await tap(page, '确定')
  await expect(page).toHaveURL(/orderlist$/)
  await open(page, `/pages/pay/payment/payment?id=${id}`)
  await expect(page.getByText('付款凭证正在审核')).toBeVisible()
  await expect(page.getByText('确认支付')).toBeHidden()
})
