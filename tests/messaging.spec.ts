/** Two people write to each other. */
import { type Browser, expect, test } from '@playwright/test'

async function member(browser: Browser, phone: string) {
  const page = await (await browser.newContext()).newPage()
  await page.goto('/')
  await page.waitForFunction('window.__im')
  await page.evaluate((phone) => window.__as(phone), phone)
  expect(await page.evaluate(async () => (await window.__im()).ensureImReady())).toBe(true)
  return page
}

test('a message reaches the other person, whose messages tab counts it', async ({ browser }) => {
  const [shopper, repairman] = await Promise.all([member(browser, '13800138000'), member(browser, '13900139000')])
  const last = () => shopper.evaluate(async () => (await window.__im()).lastIn('C2Cu2'))
  const unread = () => shopper.evaluate(async () => (await window.__im()).unread())
  await expect.poll(last).toBeTruthy()
  const before = await unread()

  const text = `到楼下了 ${Date.now()}`
  await repairman.evaluate(async (text) => (await window.__im()).say('C2Cu1', text), text)

  await expect.poll(last).toBe(text)
  expect(await unread()).toBe(before + 1)
  await expect(shopper.getByRole('button', { name: '消息' }).locator('b')).toHaveText(String(before + 1))
})
