/** Cards that go from hand to hand. */
import { expect, test } from '@playwright/test'
import { enter, newcomer, open, payByWechat, tap } from './members'

test('a gift card is bought, given away by a link, claimed and used', async ({ page, browser, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await enter(page)
  await open(page, '/pages/shop/gift_card/card_list')
  await expect(page.getByText('暂无可用的礼品卡')).toBeVisible()
  await page.getByRole('article').filter({ hasText: '请你喝杯茶' }).getByRole('button', { name: '购买' }).tap()
  await tap(page, '增加')
  await tap(page, '确认购买')
  await expect(page.getByText('100.00')).toBeVisible()
  await payByWechat(page, '确认支付', '立即支付')
  await open(page, '/pages/shop/gift_card/card_order_list')
  await expect(page.getByRole('article')).toHaveCount(2)
  await page.getByRole('button', { name: '赠送卡券' }).first().tap()
  await tap(page, '复制链接')
  await expect(page.getByText('复制成功')).toBeVisible()
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  await expect(page.getByRole('article')).toContainText('待领取')

  const [{ page: taker }, { page: late }] = [await newcomer(browser, '沈青'), await newcomer(browser, '沈白')]
  await open(late, link.pathname + link.search)
  await open(taker, link.pathname + link.search)
  await expect(taker.getByRole('heading', { name: '赠送您50元礼品卡' })).toBeVisible()
  await tap(taker, '立即领取')
  await expect(taker.getByText('领取成功')).toBeVisible()
  await tap(late, '立即领取')
  await expect(late.getByText('礼品卡已被领取')).toBeVisible()
  await expect(late.getByText('已被领取', { exact: true })).toBeVisible()
  await expect(late.getByRole('button', { name: '前往使用' })).toHaveCount(0)

  await tap(taker, '前往使用')
  await tap(taker, '使用卡券')
  await tap(taker, '我已确认')
  await expect(taker.getByText('礼品卡已充值到余额账户')).toBeVisible()
  await expect(taker.getByRole('article')).toHaveCount(0)
  await open(taker, '/pages/pay/mychange/mychange')
  await expect(taker.getByText('50.00', { exact: true }).first()).toBeVisible()
})
