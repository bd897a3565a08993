/** Two people write to each other. */
import { type Browser, expect, test } from '@playwright/test'
import { enter, open } from './members'

async function member(browser: Browser) {
  const page = await (await browser.newContext()).newPage()
  const { im } = await enter(page)
  await open(page, '/')
  expect(await page.evaluate(async () => (await window.__im()).ensureImReady())).toBe(true)
  return { page, chat: `C2C${im}` }
}

test('a message reaches the other person, whose messages tab counts it', async ({ browser }) => {
  const [shopper, repairman] = await Promise.all([member(browser), member(browser)])
  const last = () => shopper.page.evaluate(async (chat) => (await window.__im()).lastIn(chat), repairman.chat)
  const unread = () => shopper.page.evaluate(async () => (await window.__im()).unread())
  const before = await unread()

  await repairman.page.evaluate(async (chat) => (await window.__im()).say(chat, '到楼下了'), shopper.chat)
  await expect.poll(last).toBe('到楼下了')
  expect(await unread()).toBe(before + 1)
  await expect(shopper.page.getByRole('button', { name: '消息' }).locator('b')).toHaveText(String(before + 1))
})
