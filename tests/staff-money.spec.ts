/** What those who sell earn by it. */
import { expect, type Page, test } from '@playwright/test'
import { joinStore, newcomer, open } from './members'

/** Somebody who is no member pays an amount at the till; answers the order. */
const sell = (page: Page, money: string) =>
  page.evaluate(async (money) => {
    const { getPay, getShareholder } = await window.__api()
    const sale = await getShareholder.staffSaveOrder({ uid: 0, money, pay_iden: '', is_gudong: 1 })
    const id = String(sale.result)
    await getPay.submitOrderPay({ id, pay_id: 6, code: '134000000000000000' })
    return id
  }, money)

test('the share of a sale stands in the wallet and in the report of its month, in whole cents', async ({ browser }) => {
  const { page } = await newcomer(browser, '陆知秋')
  await joinStore(page, '陆知秋')
  const figure = (name: string) => page.locator('dl > div, dl > div > div').filter({ hasText: name }).last()
  const id = await sell(page, '33.33')

  await open(page, '/pages/shareholder/reportform/reportform')
  await expect(figure('本月业绩')).toContainText('33.33')
  await expect(figure('本月收入'), 'it may still come back').toContainText('0.00')
  await page.request.post('/api/dev/hurry', { data: { id } })
  await page.getByRole('tab', { name: '本年' }).tap()
  await expect(figure('本年收入')).toContainText('0.99')

  await open(page, '/pages/shareholder/mywallet/mywallet?isGudong=1')
  await expect(figure('累计收益')).toContainText('0.99')
  await page.getByRole('button', { name: '隐藏金额' }).tap()
  await expect(figure('累计收益')).toContainText('****')
  await page.getByRole('button', { name: '销售提成' }).tap()
  const entry = page.getByRole('article')
  await expect(entry).toContainText('+0.99')
  await entry.getByRole('button', { name: '详情' }).tap()
  await expect(entry).toContainText('订单编号')
})
