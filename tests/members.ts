/** Whoever a test is about: those who change something have a member of their own. */
import { randomInt } from 'node:crypto'
import { expect, type Page } from '@playwright/test'
import type { Sandbox } from '../src/platform/sandbox'

/** A phone number that nobody has yet; in the demo world all begin with 154. */
export const newNumber = () => `154${randomInt(1e7, 1e8)}`

/** Opens the app as a member of the demo world, or as somebody who has just joined; answers who that is. */
export async function enter(page: Page, phone = newNumber()) {
  await page.goto('/dev/small')
  await page.waitForFunction('window.__as')
  await page.evaluate((phone) => window.__as(phone), phone)
  return page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo as { im: string; tel: string })
}

/** Says what phone it is, before the app starts. One with a number is known to the carrier and to the messenger. */
export const onPhone = (page: Page, phone: Sandbox) =>
  page.addInitScript((sandbox) => sessionStorage.setItem('sandbox', sandbox), JSON.stringify(phone))

/** Opens an address in place of all pages. */
export const open = (page: Page, address: string) => page.evaluate((to) => window.__go(to), address)

export const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()

/** Has an SMS code sent and types it. */
export async function typeCode(page: Page) {
  const asked = page.waitForRequest(/sendcode/)
  await tap(page, '获取验证码')
  await expect(page.getByText('发送成功')).toBeVisible()
  const tel = new URLSearchParams((await asked).postData() ?? '').get('tel')
  const sent: { tel: string; code: string }[] = await (await page.request.get('/api/dev/sms')).json()
  await page.getByPlaceholder('请输入验证码').fill(sent.find((one) => one.tel === tel)?.code ?? '')
}

/** Uploads a picture from the album. */
export async function picture(page: Page, field: string) {
  const asked = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: field }).first().tap()
  await tap(page, '相册')
  await (await asked).setFiles('backend/data/pictures/avatar/1.webp')
}
