/** What a member holds on to: coupons, favourites, footprints; and how friends are brought in. */
import { expect, type Page, test } from '@playwright/test'
import { enter, open, tap } from './members'

const card = (page: Page, title: string) => page.locator('article', { hasText: title })

test('coupons are claimed, spent at their shop, and paid for before they are had', async ({ page }) => {
  await enter(page)
  await page.evaluate(async () => (await window.__api()).getUser.receiveCoupon({ id: 10 }))
  await open(page, '/pages/user/coupon/coupon')
  await card(page, '鲜果满减券').getByRole('button', { name: '去使用' }).tap()
  await expect(page).toHaveURL(/shoplist\?sid=1$/) // it is good for this shop alone
  await page.goBack()

  await page.getByRole('tab', { name: '兑红包' }).tap()
  const free = card(page, '平台满减券')
  await free.getByRole('button', { name: '去领取' }).tap()
  await tap(page, '立即领取')
  await expect(page.getByText('领取成功')).toBeVisible()
  await expect(free.getByRole('button', { name: '已领取' })).toBeDisabled()
  await expect(page.getByRole('tab', { name: '未使用' })).toContainText('3 张')

  await page.getByRole('main').hover()
  await page.mouse.wheel(0, 500)
  await card(page, '季度服务礼券').getByRole('button', { name: '去兑换' }).tap()
  await expect(page.getByText('是否消耗￥19.90')).toBeVisible()
  await tap(page, '立即兑换')
  await expect(page).toHaveURL(/payment\?id=\d+/)
  await expect(page.getByText('兑换成功')).toBeHidden()
  await open(page, '/pages/user/coupon/coupon')
  await expect(page.getByRole('tab', { name: '未使用' })).toContainText('3 张')
})

test('a favourite is given up where it stands', async ({ page }) => {
  await enter(page)
  await page.evaluate(async () => {
    const { getNews, getProduct } = await window.__api()
    for (const id of [2031, 2065, 2088]) await getProduct.changeProductCollect({ id })
    await getNews.changeNewsCollect({ id: 1 })
  })
  await open(page, '/pages/user/collect/collect')
  const rows = page.getByRole('article')
  await expect(rows).toHaveCount(3)
  const titles = await rows.getByRole('heading').allTextContents()
  await rows.nth(1).getByRole('button', { name: '取消收藏' }).tap()
  await expect(page.getByText('请确认是否取消收藏该商品')).toBeVisible()
  await tap(page, '确认取消')
  await expect(page.getByText('已取消收藏')).toBeVisible()
  await expect(rows.getByRole('heading')).toHaveText([titles[0]!, titles[2]!])
  // another phone has given it up already
  await page.evaluate(async () => (await window.__api()).getProduct.changeProductCollect({ id: 2088 }))
  await rows.first().getByRole('button', { name: '取消收藏' }).tap()
  await tap(page, '确认取消')
  await expect(rows.getByRole('heading')).toHaveText([titles[2]!])
  const left = await page.evaluate(async () => {
    const { getProduct } = await window.__api()
    return (await getProduct.getProductCollect({ page: 1, page_size: 9 })).result
  })
  expect(left).toMatchObject([{ id: 2031 }])
  await page.getByRole('tab', { name: '新闻' }).tap()
  await expect(rows).toHaveCount(1)
  await tap(page, '立即浏览')
  await expect(page).toHaveURL(/newsdetail\?id=1\b/)
})

test('footprints are listed by kind and day', async ({ page }) => {
  await enter(page)
  for (const seen of ['/pages/shop/shopdetail/shopdetail?id=2031', '/pages/news/newsdetail/newsdetail?id=1']) {
    const kept = page.waitForResponse('**/footprint/saveadd')
    await open(page, seen)
    await kept
  }
  await open(page, '/pages/user/footprint/footprint')
  await expect(page.getByText('我的足迹(1)')).toBeVisible()
  const today = page.getByRole('option').last()
  const before = page.getByRole('option').nth(-2)
  await before.tap()
  await expect(page.getByText('暂无足迹')).toBeVisible()
  await today.tap()
  await page.getByRole('tab', { name: '资讯' }).tap()
  await page.getByRole('main').getByRole('button').first().tap()
  await expect(page).toHaveURL(/newsdetail\?id=1\b/)
})

test("friends are invited by link and by poster, in one's own name also after a friend's invitation", async ({
  page,
  context,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { tel } = await enter(page)
  await open(page, '/pages/user/share/share?tshare=13900139000')
  await expect(page.getByRole('dialog')).toContainText(`邀请码${tel}`)
  await tap(page, '关闭')
  await tap(page, '立即邀请')
  await expect(page.getByText('复制成功')).toBeVisible()
  const link = await page.evaluate(() => navigator.clipboard.readText())
  expect(link).toMatch(new RegExp(`^https?://.+/pages/user/share/share\\?tshare=${tel}$`))

  await tap(page, '发送邀请海报')
  await page.getByRole('button', { name: '海报 2' }).tap()
  await tap(page, '生成二维码')
  await expect(page.getByAltText('分享海报')).toBeVisible()
  await tap(page, '关闭')

  await context.route(/\/api\/ewm/, (route) => route.abort()) // without its code a poster is worth nothing
  await tap(page, '发送邀请海报')
  await tap(page, '生成二维码')
  await expect(page.getByText('海报生成失败')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})
