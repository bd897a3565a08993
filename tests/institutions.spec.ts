/** Institutions, those who work for them, and those who book them. */
import { expect, type Page, test } from '@playwright/test'
import { enter, newcomer, open, openShop, payByWechat, picture, settle, tap, worker } from './members'

const dialog = (page: Page) => page.getByRole('dialog').last()
const shown = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible()

test('a visit booked from a person’s page reaches that person, and is paid once the buyer confirms it', async ({
  page,
  browser,
}) => {
  const { page: doctor } = await worker(browser, '沈知澄', '11')
  await enter(page)
  await settle(page)
  await open(page, '/pages/made/doctor_list/doctor_list')
  await page.getByPlaceholder('请输入想搜索的医生名字').fill('沈知澄')
  await page.keyboard.press('Enter')
  await page
    .getByRole('button', { name: /^沈知澄.*半日闲推拿/ })
    .first()
    .tap()
  const service = page.getByRole('article').first()
  const title = await service.getByRole('heading').innerText()
  await service.getByRole('button', { name: '抢购' }).tap()
  await tap(page, '立即购买')
  await expect(page.getByRole('button', { name: /^服务医师/ })).toContainText('沈知澄')
  await page.getByRole('checkbox', { name: '同意' }).tap()
  await payByWechat(page, '确认支付')
  await page.waitForURL(/orderlist\?id=\d+/)
  const id = new URL(page.url()).searchParams.get('id')

  await open(doctor, '/pages/made/doctor_center/doctor_center')
  const order = doctor.getByRole('article').filter({ hasText: title })
  await expect(order).toContainText('已接单')
  await order.getByText(title).tap()
  await tap(doctor, '开始服务')
  await picture(doctor, '添加图片')
  await tap(doctor, '确认提交')
  await dialog(doctor).getByRole('button', { name: '立即提交' }).tap()
  await shown(doctor, '提交成功')
  await open(doctor, '/pages/made/receiving_order/receiving_order?status=服务中')
  await tap(doctor, '服务完成')
  await tap(doctor, '立即提交')
  await shown(doctor, '暂无服务订单')
  await doctor.getByRole('tab', { name: '待确认' }).tap()
  await expect(order).toContainText('待确认')

  await open(page, `/pages/sub/receiving/receiving_detail?id=${id}`)
  await tap(page, '确认完成')
  await tap(page, '立即确认')
  await shown(page, '已完成')
  await open(doctor, '/pages/made/personal_data/personal_data')
  await expect(doctor.getByRole('button', { name: '本月工资' })).not.toHaveText('0.00')
  await expect(order).toBeVisible()
})

test('a merchant keeps a list of staff: each once, with a number that can be called', async ({ browser }) => {
  const { page } = await newcomer(browser, '棉屿')
  await openShop(page, '棉屿小馆')
  await open(page, '/pages/made/supplier_manager/supplier_manager')
  const add = async (name: string, tel: string) => {
    await tap(page, '添加')
    await page.getByLabel('姓名').fill(name)
    await page.getByLabel('电话').fill(tel)
    await tap(page, '提交')
  }
  await add('何小满', '12345')
  await shown(page, '请输入正确格式的手机号')
  await page.getByLabel('电话').fill('15400000101')
  await tap(page, '提交')
  await tap(page, '立即提交')
  await shown(page, /15400000101/)

  await tap(page, '编辑')
  await expect(page.getByLabel('姓名')).toHaveValue('何小满')
  await page.getByLabel('姓名').fill('何大满')
  await tap(page, '提交')
  await tap(page, '立即提交')
  await shown(page, '何大满')

  await tap(page, '删除')
  await dialog(page).getByRole('button', { name: '删除' }).tap()
  await shown(page, '暂无员工')
})

test('who shares the preview of an institution shares the page of its customers', async ({ context, page }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await enter(page)
  await open(page, '/pages/made/supplier/supplier?id=11&is_my=1')
  await expect(page.getByRole('button', { name: '在线咨询' })).toBeHidden()
  await page.getByRole('button', { name: '分享' }).tap()
  await tap(page, '复制链接')
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  await open(page, link.pathname + link.search)
  await expect(page.getByRole('button', { name: '在线咨询' })).toBeVisible()
})
