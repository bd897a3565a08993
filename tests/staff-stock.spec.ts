/** The goods of a store, and becoming one of those to whom it belongs. */
import { expect, type Page, test } from '@playwright/test'
import { decide, everyPicture, joinStore, newcomer, open, payByWechat, tap } from './members'

const card = (page: Page, name: string) => page.getByRole('article').filter({ hasText: name })
const BATTERY = '磁吸充电宝'

/** Goes to the products among which the batteries are. */
async function browse(page: Page, address: string) {
  await open(page, address)
  await page.getByRole('tab', { name: '数码家电' }).tap()
}
/** Takes one in black. */
async function take(page: Page, button: string, adds: string) {
  await card(page, BATTERY).getByRole('button', { name: button }).tap()
  const panel = page.getByRole('dialog')
  await panel.getByRole('button', { name: '石墨' }).tap()
  await panel.getByRole('button', { name: adds, exact: true }).tap()
  await panel.getByRole('button', { name: '关闭' }).tap()
}

/** How many the store has. */
const kept = (page: Page) =>
  page.evaluate(async (title) => {
    const { getShareholder } = await window.__api()
    const { result } = await getShareholder.shProList({ page: 1, page_size: 50, cate_id: 0 })
    return (result as { title: string; stock: number }[]).find((one) => one.title.includes(title))?.stock ?? 0
  }, BATTERY)

test('a restock is looked at twice, arrives and is sold', async ({ browser }) => {
  const { page } = await newcomer(browser, '陶然')
  await joinStore(page, '陶然', 3)
  const before = await kept(page)
  await browse(page, '/pages/shareholder/replenish/replenish?isGudong=1')
  await tap(page, '快捷 导航')
  await tap(page, '进货')
  await take(page, '添加库存', '添加')
  await tap(page, '立即补货')
  await page.getByRole('listitem').getByRole('button', { name: '增加' }).tap()
  await tap(page, '立即补货')
  await tap(page, '确认')

  await expect(page.getByRole('article').first()).toContainText('申请中')
  const { id, oid } = await page.evaluate(async () => {
    const { getShareholder } = await window.__api()
    const { result } = await getShareholder.getStockApplyLists({ page: 1, page_size: 1 })
    return (result as { id: number; oid: string }[])[0]!
  })
  const request = card(page, oid)
  for (const _ of ['approved', 'sent']) await page.request.post('/api/dev/hurry', { data: { id } })
  await page.getByRole('tab', { name: '已发货' }).tap()
  await request.getByRole('button', { name: '确认收货' }).tap()
  await tap(page, '确认')
  await expect(request).toHaveCount(0)

  await browse(page, '/pages/shareholder/addshop/addshop?uid=0&isGudong=1')
  await expect(card(page, BATTERY)).toContainText(`库存：${before + 2}`)
  await take(page, '加入购物车', '加入购物车')
  await tap(page, '确认下单')
  await tap(page, '确定')
  await tap(page, '立即支付')
  await tap(page, '确定')
  await browse(page, '/pages/shareholder/replenish/replenish?isGudong=1')
  await expect(card(page, BATTERY)).toContainText(`库存：${before + 1}`)
})

test('somebody applies, pays the deposit, is approved and finds the workbench', async ({ browser }) => {
  const { page } = await newcomer(browser, '苏堤')
  await open(page, '/pages/shareholder/apply/apply')
  await tap(page, '成为股东')
  await tap(page, '成为单店股东')
  await page.getByRole('radio', { name: '松果童铺' }).tap()
  await tap(page, '确定')
  await page.getByLabel('真实姓名').fill('苏堤')
  await page.getByLabel('联系方式').fill('15400000001')
  await page.getByLabel('身份证号').fill('11010519491231002X')
  await everyPicture(page, '上传')
  await tap(page, '提交')
  await tap(page, '确定')
  await payByWechat(page, '确认支付', '立即支付')

  await open(page, '/pages/shareholder/apply/apply')
  await expect(page.getByRole('button', { name: '审核中' })).toBeDisabled()
  await decide(page, '苏堤')
  await open(page, '/pages/home/userinfo/userinfo')
  await expect(page.getByRole('button', { name: '实收报表' })).toBeVisible()
  await expect(page.getByRole('button', { name: '我的工资' })).toBeHidden()
  await tap(page, '股东管理')
  await expect(page.getByText('店铺：松果童铺自提点')).toBeVisible()
  await expect(page.locator('dl > div').filter({ hasText: '我的预存金' })).toContainText('5,000.00')
  await expect(page.getByRole('button', { name: '库存管理' })).toBeVisible()
})

test('a visitor reads what shareholders are offered, and signs in with the choice made', async ({ page }) => {
  await page.goto('/pages/shareholder/apply/apply')
  await tap(page, '成为股东')
  await tap(page, '成为全量股东')
  await page.getByLabel('我已阅读并同意').tap()
  await page.getByPlaceholder('请输入手机号或用户名').fill('13800138000')
  await tap(page, '下一步')
  await page.getByPlaceholder('请输入登录密码').fill('tavrin123')
  await tap(page, '登录')
  await expect(page.getByRole('heading', { name: '全量股东申请' })).toBeVisible()
})
