/** Small shops of members. */
import { expect, test } from '@playwright/test'
import { enter, newcomer, open, payByWechat, settle, tap } from './members'

const CHIME = '玻璃风铃'

test('a neighbour sells something on; the buyer pays her price, and she earns the difference', async ({
  page,
  browser,
}) => {
  const { page: owner } = await newcomer(browser, '陆知秋')
  await open(owner, '/pages/sub/store/store_grounding')
  await owner.getByRole('searchbox').fill(CHIME)
  await owner.keyboard.press('Enter')
  const listed = owner.getByRole('article').filter({ hasText: CHIME })
  await listed.getByRole('button', { name: '添加商品' }).tap()
  const prices = owner.getByRole('dialog')
  await prices.getByRole('textbox').or(prices.getByRole('spinbutton')).first().fill('65.5')
  await expect(prices).toContainText('￥7.50')
  await tap(owner, '确认提交')
  await tap(owner, '我已确认')
  await expect(owner.getByText('已经上架成功')).toBeVisible()
  await tap(owner, '返回小店')
  await owner.waitForURL(/store_page/)
  await expect(owner.getByRole('button', { name: CHIME })).toContainText('￥65.50')
  const address = new URL(owner.url())

  await enter(page)
  await settle(page)
  await open(page, address.pathname + address.search)
  await page.getByRole('button', { name: CHIME }).tap()
  await tap(page, '立即购买')
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /立即支付 ￥65.50/ })
    .tap()
  await expect(page.getByText('需支付')).toContainText('65.50')
  await payByWechat(page, '确认订单')
  await page.waitForURL(/orderlist\?id=\d+/)
  const id = new URL(page.url()).searchParams.get('id')

  await open(owner, '/pages/order/storeorder/storeorder')
  await expect(owner.getByRole('article')).toContainText(CHIME)
  for (const _ of ['sent', 'received', 'settled']) await page.request.post('/api/dev/hurry', { data: { id } })
  await open(owner, '/pages/pay/cashflow/cashflow?iden=amount')
  await expect(owner.getByText('微店收益')).toBeVisible()
  await expect(owner.getByText('+7.50')).toBeVisible()
})

test('what was put into a small shop can be given another price, and taken out again', async ({ page }) => {
  await enter(page)
  await page.evaluate(async () => {
    const { getStore } = await window.__api()
    await getStore.addStoreManageProductList({ id: 2117, price: '60', agent_price: '58' })
  })
  await open(page, '/pages/sub/store/store_manage')
  const row = page.getByRole('article')
  await expect(row).toContainText('销售价:￥60.00')
  await tap(page, '修改商品')
  await page.getByRole('dialog').getByRole('button', { name: '增加' }).first().tap()
  await tap(page, '确认提交')
  await tap(page, '我已确认')
  await expect(page.getByText('已经上架成功')).toBeVisible()
  await tap(page, '继续上架')
  await expect(row).toContainText('销售价:￥61.00')
  await tap(page, '删除商品')
  await tap(page, '我已确认')
  await expect(page.getByText('小店还没有商品')).toBeVisible()
})

test('what a scanned code of a small shop leads to goes into the cart at the price that its owner asks', async ({
  page,
}) => {
  await enter(page)
  await open(page, `/pages/shop/shopdetail/shopdetail?scene=${encodeURIComponent('id=2069&mid=4')}`)
  await tap(page, '加入购物车')
  await page.getByRole('dialog').getByRole('button', { name: '加入购物车' }).tap()
  await expect(page.getByText('加入购物车成功')).toBeVisible()
  await open(page, '/pages/home/shopcard/shopcard')
  await expect(page.getByText('44.90').first()).toBeVisible()
})
