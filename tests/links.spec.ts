/** Links that somebody has been sent, opened by their address. */
import { expect, test } from '@playwright/test'
import { newNumber, onPhone, picture, tap } from './members'

test('a link that names no page opens the home page, and says why', async ({ page }) => {
  await page.goto('/pages/shop/shopdetial/shopdetail?id=2031')
  await expect(page.getByText('链接无效或已失效')).toBeVisible()
  await expect(page).toHaveURL('/pages/home/index/index')
})

test('the window is called after what the link shows, and back leads into the app', async ({ page }) => {
  await page.goto('/pages/sub/cityinfo/detail?id=4')
  await expect(page).toHaveTitle('橹声街两居 朝南阳台')
  await page.getByRole('button', { name: '返回' }).first().tap()
  await expect(page).toHaveURL('/pages/home/index/index')
})

test('a visitor who has filled in a form finds it as it was after signing in', async ({ page }) => {
  await onPhone(page, { phone: newNumber() })
  await page.goto('/pages/sub/form/form?id=8')
  await page.getByLabel('摊位名称').fill('阿青的竹编')
  await page.getByRole('button', { name: '场次' }).tap()
  await tap(page, '周日上午')
  await page.getByRole('radio', { name: '手作' }).tap()
  await page.getByRole('checkbox', { name: /我已阅读并接受/ }).tap()
  await picture(page, '添加图片')
  await tap(page, '立即提交')
  await tap(page, '确定')
  await page.getByLabel('我已阅读并同意').tap()
  await page.getByText('微信登录').tap()
  await expect(page.getByLabel('摊位名称')).toHaveValue('阿青的竹编')
  await tap(page, '立即提交')
  await tap(page, '确定')
  await expect(page).toHaveURL(/payment\?id=\d+/)
})
