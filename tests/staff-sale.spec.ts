/** What staff sell at the till of a store, and what comes back. */
import { type Browser, expect, type Page, test } from '@playwright/test'
import { choosePin, joinStore, newcomer, open, recharge, tap, typePin } from './members'

const shownTo = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible()

/** Somebody with a phone, a balance, and the code by which it pays. */
async function customer(browser: Browser, nickname: string) {
  const { page } = await newcomer(browser, nickname)
  await recharge(page, 100)
  await open(page, '/pages/user/membercode/membercode')
  await choosePin(page, '246810')
  await tap(page, '刷新')
  await typePin(page, '246810')
  const code = page.getByRole('img', { name: '二维码' })
  await expect(code).toBeVisible()
  const { id, tel } = await page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo as { id: number; tel: string })
  return { page, id, tel, code }
}

test('goods are sold with her coupon and paid from her balance, by the code on her phone', async ({ browser }) => {
  const { page } = await newcomer(browser, '卖抽纸的人')
  await joinStore(page, '卖抽纸的人')
  const buyer = await customer(browser, '买抽纸的人')
  await open(page, `/pages/shareholder/addshop/addshop?uid=${buyer.id}&isGudong=1`)
  const tissues = page.getByRole('article').filter({ hasText: '原木抽纸' })
  const left = async () => Number(/库存：(\d+)/.exec((await tissues.textContent()) ?? '')?.[1])
  await expect(tissues).toBeVisible()
  const before = await left()
  await tissues.getByRole('button', { name: '加入购物车' }).tap()
  await tap(page, '确认下单')
  await tap(page, '确定')

  await shownTo(page, '买抽纸的人')
  await page.getByRole('button', { name: '选择优惠券' }).tap()
  await page.getByRole('radio').first().tap()
  await tap(page, '立即支付')
  await tap(page, '确定')
  const asked = page.waitForEvent('filechooser')
  await tap(page, '相册')
  await (await asked).setFiles({ name: 'code.png', mimeType: 'image/png', buffer: await buyer.code.screenshot() })
  await shownTo(page, '订单支付成功！')
})
