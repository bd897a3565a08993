/** What pages ask of the phone and of the services around it. */
import { expect, type FileChooser, type Page, test } from '@playwright/test'
import { enter, open, tap } from './members'

async function demo(page: Page, name: string) {
  await enter(page, '13800138000')
  await open(page, `/dev/blocks?only=${name}`)
}
async function pick(page: Page, from: string, files: Parameters<FileChooser['setFiles']>[0]) {
  const asked = page.waitForEvent('filechooser')
  await tap(page, from)
  await (await asked).setFiles(files)
}
const answer = (page: Page) => page.getByTestId('answer')
const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from('\x89PNG') })

test('a saved poster leads whoever scans it to the shared page', async ({ page }) => {
  await demo(page, 'share-menu')
  const picture = page.waitForResponse('**/api/product/2001.webp')
  await tap(page, '全部')
  await tap(page, '生成二维码')
  await expect(page.getByRole('img', { name: '分享海报' })).toBeVisible()
  expect((await picture).ok()).toBe(true)
  const saved = page.waitForEvent('download')
  await tap(page, '保存图片到手机')
  await expect(page.getByText('保存成功')).toBeVisible()
  await demo(page, 'phone')
  await tap(page, '扫码')
  await pick(page, '相册', await (await saved).path())
  await expect(answer(page)).toContainText('/dev/blocks?only=share-menu')
})

test('a menu without a way to share stays closed', async ({ page }) => {
  await demo(page, 'share-menu')
  await tap(page, '没有方式')
  await expect(page.getByText('无分享类型')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('pictures keep the order in which they were picked; when one is refused, none is taken', async ({ page }) => {
  await demo(page, 'phone')
  let left = 3
  await page.route('**/common/upload/index', async (route) => {
    const name = /filename="(\w+)/.exec(route.request().postData() ?? '')?.[1]
    await new Promise((later) => setTimeout(later, left-- * 60)) // the last one answers first
    await route.fulfill({ json: name === 'bad' ? { code: 500, result: '图片违规' } : { code: 200, result: name } })
  })
  await tap(page, '三张图片')
  await pick(page, '相册', ['a', 'b', 'c'].map(photo))
  await expect(answer(page)).toHaveText(/"a",\s*"b",\s*"c"/)
  await tap(page, '三张图片')
  await pick(page, '相册', ['a', 'bad', 'c'].map(photo))
  await expect(page.getByText('图片违规')).toBeVisible()
  await expect(answer(page)).toHaveText('[]')
})

test('a video whose credentials have run out is sent again with new ones', async ({ page }) => {
  await demo(page, 'phone')
  let sent = 0
  await page.route('**/api/video', (route) => (sent++ ? route.continue() : route.fulfill({ status: 403 })))
  await pick(page, '视频', { name: 'a.mp4', mimeType: 'video/mp4', buffer: Buffer.alloc(1000) })
  await expect(page.getByText('上传成功')).toBeVisible()
  await expect(answer(page)).toContainText('"video": "/video/')
})

test('a video of more than a minute is refused before it is sent', async ({ page }) => {
  await demo(page, 'phone')
  const [rate, length] = [3000, 3000 * 61]
  const silence = Buffer.alloc(44 + length, 128)
  silence.write('RIFF    WAVEfmt ')
  for (const [i, value] of [16, 0x10001, rate, rate, 0x80001].entries()) silence.writeUInt32LE(value, 16 + 4 * i)
  silence.write('data', 36)
  silence.writeUInt32LE(length, 40)
  await pick(page, '视频', { name: 'a.mp4', mimeType: 'video/mp4', buffer: silence })
  await expect(page.getByText('视频不能超过60秒')).toBeVisible()
})
