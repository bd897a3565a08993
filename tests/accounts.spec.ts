/** How visitors get in, and where they are afterwards. */
import { expect, type Page, test } from '@playwright/test'

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
const fill = (page: Page, placeholder: string, text: string) => page.getByPlaceholder(placeholder).fill(text)
const heading = (page: Page, name: string) => expect(page.getByRole('heading', { name })).toBeVisible()

/** Types the account and goes on to what it needs. */
async function begin(page: Page, account: string) {
  await page.getByLabel('我已阅读并同意').tap()
  await fill(page, '请输入手机号或用户名', account)
  await tap(page, '下一步')
}
async function typeCode(page: Page, tel: string) {
  await tap(page, '获取验证码')
  await expect(page.getByText('发送成功')).toBeVisible()
  const sent: { tel: string; code: string }[] = await (await page.request.get('/api/dev/sms')).json()
  await fill(page, '请输入验证码', sent.find((one) => one.tel === tel)?.code ?? '')
}

test('whoever comes by a shared link registers with a code, is back on the shared page, and was brought by the sharer', async ({
  page,
}) => {
  const tel = `155${String(Math.random()).slice(2, 10)}`
  await page.goto('/pages/news/newsdetail/newsdetail?id=1&tshare=13900139000')
  await begin(page, tel)
  await expect(page.getByPlaceholder('请输入推荐人帐号(选填)')).toHaveValue('13900139000')
  await fill(page, '请设置登录密码', 'abcdef')
  await tap(page, '登录')
  await expect(page.getByText('密码至少六个字符，且同时包含字母和数字')).toBeVisible()
  await fill(page, '请设置登录密码', 'abc123')
  await typeCode(page, tel)
  await tap(page, '登录')
  await expect(page).toHaveURL('/pages/news/newsdetail/newsdetail?id=1&tshare=13900139000')
  const me = await page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo)
  expect(me).toMatchObject({ username: tel, tid_cn: { username: '13900139000' } })
})

test('a wrong password keeps a visitor on the login page, the right one leads to the page that was wanted', async ({
  page,
}) => {
  await page.goto('/pages/setting/index/index')
  await tap(page, '下一步')
  await expect(page.getByText('请先阅读并同意协议')).toBeVisible()
  await begin(page, '13800138000')
  await fill(page, '请输入登录密码', 'tavrin124')
  await tap(page, '登录')
  await expect(page.getByText('密码错误')).toBeVisible()
  await fill(page, '请输入登录密码', 'x'.repeat(108)) // too long to be encrypted
  await tap(page, '登录')
  await expect(page.getByText('密码输入不合法')).toBeVisible()
  await fill(page, '请输入登录密码', 'tavrin123')
  await tap(page, '登录')
  await heading(page, '设置')
})

test('whoever signs in again after the session has expired finds the form as it was left', async ({ page }) => {
  await page.goto('/')
  await page.waitForFunction('window.__go')
  await page.evaluate((phone) => window.__as(phone), '13800138000')
  await page.evaluate(() => window.__go('/pages/setting/addressform/addressform'))
  await fill(page, '请输入姓名', '顾小满')
  await fill(page, '请输入联系电话', '15400000001')
  await fill(page, '请输入详细地址/门牌号', '橹声苑 6 幢')
  const expired = { json: { code: 602, result: '登录已过期' } }
  await page.route('**/add_address', (route) => route.fulfill(expired), { times: 1 })
  await tap(page, '保存')
  await begin(page, '13800138000')
  await fill(page, '请输入登录密码', 'tavrin123')
  await tap(page, '登录')
  await heading(page, '新增收货地址')
  await expect(page).toHaveTitle('新增收货地址')
  await expect(page.getByPlaceholder('请输入详细地址/门牌号')).toHaveValue('橹声苑 6 幢')
})

test('whoever has signed in stays so when the browser goes forward to the login page again', async ({ page }) => {
  await page.goto('/pages/news/newsdetail/newsdetail?id=1')
  await tap(page, '收藏')
  await begin(page, '13800138000')
  await fill(page, '请输入登录密码', 'tavrin123')
  await tap(page, '登录')
  await expect(page).toHaveURL(/newsdetail\?id=1&tshare=/)
  await page.goForward()
  await expect(page).toHaveURL(/newsdetail\?id=1&tshare=/)
  await tap(page, '收藏')
  await expect(page.getByText(/收藏成功|取消/)).toBeVisible()
})

test('all tabs of a browser belong to whoever has signed in last', async ({ context, page }) => {
  const open = async (tab: Page, member: string) => {
    await tab.goto('/')
    await tab.waitForFunction('window.__go')
    await tab.evaluate((phone) => window.__as(phone), member)
    await tab.evaluate(() => window.__go('/pages/setting/userinfo/userinfo'))
  }
  await open(page, '13800138000')
  await open(await context.newPage(), '13900139000')
  await expect(page.getByText('13900139000')).toBeVisible()
  expect(await page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo.username)).toBe('13900139000')
})

test('a forgotten password is set anew with a code', async ({ page }) => {
  const member = `154000000${10 + Math.floor(Math.random() * 50)}`
  await page.goto('/pages/sub/login/login')
  await begin(page, member)
  await tap(page, '忘记密码？')
  await typeCode(page, member)
  await fill(page, '密码长度至少6位，且同时包含字母和数字', 'another1')
  await tap(page, '重置')
  await expect(page.getByText('重置密码成功，请重新登录')).toBeVisible()
  await tap(page, '下一步')
  await fill(page, '请输入登录密码', 'another1')
  await tap(page, '登录')
  await expect(page).toHaveURL('/pages/home/index/index')
})

for (const [who, platform, button] of [
  ['carrier', 'browser', '本机号码一键登录'],
  ['messenger', 'mini-program', '授权登录'],
  ['enterprise messenger', 'work', undefined],
] as const)
  test(`where the ${who} knows the user, no password is asked for`, async ({ page }) => {
    const sandbox = JSON.stringify({ platform, phone: '13800138000' })
    await page.addInitScript((sandbox) => sessionStorage.setItem('sandbox', sandbox), sandbox)
    await page.route('**/power/find_by_cate', (route) =>
      route.fulfill({ json: { code: 200, result: { is_app_dun_login: 1 } } }),
    )
    await page.goto('/pages/setting/index/index')
    if (button) await tap(page, button)
    await heading(page, '设置')
  })
