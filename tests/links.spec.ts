/** Links that somebody has been sent, opened by their address. */
import { expect, test } from '@playwright/test'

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
