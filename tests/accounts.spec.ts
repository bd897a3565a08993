/** How visitors get in, and where they are afterwards. */
import { expect, type Page, test } from '@playwright/test'
import { amend, enter, newNumber, onPhone, open, tap, typeCode } from './members'

const fill = (page: Page, placeholder: string, text: string) => page.getByPlaceholder(placeholder).fill(text)
const heading = (page: Page, name: string) => expect(page.getByRole('heading', { name })).toBeVisible()

/** Types the account and goes on to what it needs. */
async function begin(page: Page, account: string) {
  await page.getByLabel('我已阅读并同意').tap()
  await fill(page, '请输入手机号或用户名', account)
  await tap(page, '下一步')
}
test('whoever comes by a shared link registers with a code, is back on the shared page, and was brought by the sharer', async ({
  page,
}) => {
  const tel = newNumber()
  await page.goto('/pages/news/newsdetail/newsdetail?id=1&tshare=13900139000')
  await begin(page, tel)
  await expect(page.getByPlaceholder('请输入验证码')).toBeFocused()
  await expect(page.getByPlaceholder('请输入推荐人帐号(选填)')).toHaveValue('13900139000')
  await fill(page, '请设置登录密码', 'abcdef')
  await tap(page, '登录')
  await expect(page.getByText('密码至少六个字符，且同时包含字母和数字')).toBeVisible()
  await fill(page, '请设置登录密码', 'abc123')
  await typeCode(page)
  await tap(page, '登录')
  await expect(page).toHaveURL('/pages/news/newsdetail/newsdetail?id=1&tshare=13900139000')
  const me = await page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo)
  expect(me).toMatchObject({ username: tel, tid_cn: { username: '13900139000' } })
})

test('a friend’s link to the home page brings its visitors as friends of that friend', async ({ page }) => {
  for (const query of ['tshare=13900139000', 'scene=tshare%3D13900139000']) {
    await page.goto(`/?${query}`)
    await begin(page, newNumber())
    await expect(page.getByPlaceholder('请输入推荐人帐号(选填)')).toHaveValue('13900139000')
  }
})

test('a wrong password keeps a visitor on the login page, the right one leads to the page that was wanted', async ({
  page,
}) => {
  await page.goto('/pages/setting/index/index')
  await tap(page, '下一步')
  await expect(page.getByText('请先阅读并同意协议')).toBeVisible()
  await begin(page, '13800138000')
  await expect(page.getByPlaceholder('请输入登录密码')).toBeFocused()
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
  await enter(page, '13800138000')
  await open(page, '/pages/setting/addressform/addressform')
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

test('forms in other tabs outlast an expired session, too, wherever its user signs in again', async ({
  context,
  page,
}) => {
  const tabs = [page, await context.newPage(), await context.newPage()] as const
  const [idle, saving, other] = tabs
  await enter(page, '13800138000')
  for (const tab of tabs) {
    await tab.goto('/pages/user/feedback/feedback')
    await fill(tab, '请输入您的联系姓名', '顾小满')
  }
  const expired = { json: { code: 602, result: '登录已过期' } }
  for (const tab of [saving, other]) {
    await tab.route('**/ucenter/user_all', (route) => route.fulfill(expired), { times: 1 })
    void tab.evaluate(async () => (await window.__api()).getUser.getUserInfo())
    await expect(tab).toHaveURL(/login/)
  }
  await begin(other, '13800138000')
  await fill(other, '请输入登录密码', 'tavrin123')
  await tap(other, '登录')
  for (const tab of tabs) {
    await heading(tab, '意见反馈')
    await expect(tab.getByPlaceholder('请输入您的联系姓名')).toHaveValue('顾小满')
    expect(await tab.evaluate(async () => (await (await window.__api()).getUser.getUserInfo()).code)).toBe(200)
  }
  await expect(idle).toHaveURL(/feedback/)
})

test('whoever has signed in stays so when the browser goes forward to the login page again', async ({ page }) => {
  await onPhone(page, { phone: newNumber() })
  await page.goto('/pages/news/newsdetail/newsdetail?id=1')
  await tap(page, '收藏')
  await page.getByLabel('我已阅读并同意').tap()
  await page.getByText('微信登录').tap()
  await expect(page).toHaveURL(/newsdetail\?id=1&tshare=/)
  await page.goForward()
  await expect(page).toHaveURL(/newsdetail\?id=1&tshare=/)
  await tap(page, '收藏')
  await expect(page.getByText('收藏成功')).toBeVisible()
})

test('all tabs of a browser belong to whoever has signed in last', async ({ context, page }) => {
  for (const [tab, phone] of [
    [page, '13800138000'],
    [await context.newPage(), '13900139000'],
  ] as const) {
    await enter(tab, phone)
    await open(tab, '/pages/setting/userinfo/userinfo')
  }
  await expect(page.getByText('13900139000')).toBeVisible()
  expect(await page.evaluate(() => JSON.parse(localStorage.lifeData).userInfo.username)).toBe('13900139000')
})

test('a forgotten password is set anew with a code', async ({ page }) => {
  const { tel } = await enter(page)
  await open(page, '/pages/setting/loginpassword/loginpassword')
  await fill(page, '请输入新密码', 'forgotten1')
  await fill(page, '请确认新密码', 'forgotten1')
  await tap(page, '保存')
  await expect(page.getByText('修改成功')).toBeVisible()
  await page.goto('/pages/sub/login/login')
  await begin(page, tel)
  await tap(page, '忘记密码？')
  await typeCode(page)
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
    await onPhone(page, { platform, phone: '13800138000' })
    await page.route('**/power/find_by_cate', (route) =>
      route.fulfill({ json: { code: 200, result: { is_app_dun_login: 1 } } }),
    )
    await page.goto('/pages/setting/index/index')
    if (button) await tap(page, button)
    await heading(page, '设置')
  })

test('nobody gets in before the terms are known, and a tap asks for them again', async ({ page }) => {
  const terms = '**/power/find_by_cate'
  await page.route(terms, (route) => route.abort())
  await page.goto('/pages/setting/index/index')
  await fill(page, '请输入手机号或用户名', '+86 138-0013-8000')
  await tap(page, '下一步')
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible()
  await expect(page.getByPlaceholder('请输入登录密码')).toHaveCount(0)
  await page.unroute(terms)
  await tap(page, '下一步')
  await expect(page.getByText('请先阅读并同意协议')).toBeVisible()
  await page.getByLabel('我已阅读并同意').tap()
  await tap(page, '下一步')
  await fill(page, '请输入登录密码', 'tavrin123')
  await tap(page, '登录')
  await heading(page, '设置')
})

test('whoever has to bind a number after signing in goes on to the page that was wanted', async ({ page }) => {
  await amend(page, '/power/plugin_open_all', ({ shop }: { shop: object }) => {
    Object.assign(shop, { reg_tel: '1', reg_permission: '1' })
  })
  await onPhone(page, { phone: newNumber() })
  await page.goto('/')
  await tap(page, '我的')
  await page.getByLabel('我已阅读并同意').tap()
  await page.getByText('微信登录').tap()
  await heading(page, '绑定手机号码')
  await fill(page, '请输入绑定手机号码', newNumber())
  await typeCode(page)
  await tap(page, '立即绑定')
  await heading(page, '绑定推荐人')
  await fill(page, '请输入推荐码', '13800138000')
  await tap(page, '立即绑定')
  await expect(page).toHaveURL('/pages/home/userinfo/userinfo')
  await page.goBack()
  await expect(page).not.toHaveURL(/login|bind/)
})

test('whoever has no number yet for the code of a pay password is led to binding one', async ({ page }) => {
  await onPhone(page, { phone: newNumber() })
  await page.goto('/pages/setting/paypassword/paypassword')
  await page.getByLabel('我已阅读并同意').tap()
  await page.getByText('微信登录').tap()
  await tap(page, '获取验证码')
  await expect(page.getByText('请先前往绑定手机号')).toBeVisible()
})

/** Goes back from the login page, waits longer than it takes to come again, and finds the same page. */
async function turnBack(page: Page, to: string) {
  await expect(page).toHaveURL(/login/)
  await page.clock.fastForward(1000)
  await page.goBack()
  await expect(page).toHaveURL(to)
  await expect(page.locator('.page[data-state=settled]')).toBeVisible()
  for (let i = 0; i < 3; i++) await page.clock.runFor(1000)
  await expect(page).toHaveURL(to)
}
/** Those that ask for the user; the home page stands beside them. */
const TABS = Object.entries({
  购物车: '/pages/home/shopcard/shopcard',
  消息: '/pages/home/notice/notice',
  我的: '/pages/home/userinfo/userinfo',
})

test('a visitor who turns back from the login page stays where it was asked for, until a tap needs a user again', async ({
  page,
}) => {
  await page.clock.install()
  await page.goto('/')
  await page.getByRole('button', { name: '会员码' }).first().tap()
  for (let i = 0; i < 2; i++) {
    await turnBack(page, '/pages/user/membercode/membercode')
    await expect(page.getByText('请先登录')).toBeVisible()
    await tap(page, '刷新')
    await expect(page).toHaveURL(/login/)
    await page.reload()
    await expect(page.getByText('下一步')).toBeVisible()
  }
  await turnBack(page, '/pages/user/membercode/membercode')
  await page.getByText('请出示二维码').tap()
  await page.clock.runFor(35_000)
  await expect(page, 'a tap that asks for nothing').toHaveURL(/membercode$/)
  await page.goBack()
  for (const [name] of TABS) {
    await tap(page, name)
    await turnBack(page, '/pages/home/index/index')
  }
})

/** The member does it on another phone. */
async function changePassword(other: Page, tel: string) {
  await enter(other, tel)
  await open(other, '/pages/setting/loginpassword/loginpassword')
  await fill(other, '请输入新密码', 'another1')
  await fill(other, '请确认新密码', 'another1')
  await tap(other, '保存')
  await expect(other.getByText('修改成功')).toBeVisible()
}
test('a lost phone that lies open in a chat shows it no more once the password has been changed', async ({
  browser,
  page,
}) => {
  const { tel } = await enter(page)
  await open(page, '/pages/chat/chat_page/chat_page?id=u1&type=C2C')
  const field = page.getByPlaceholder('请输入内容')
  await field.fill('明天见')
  await tap(page, '发送')
  await expect(page.getByText('未读')).toBeVisible()
  const other = await browser.newPage()
  await changePassword(other, tel)
  await expect(page.getByPlaceholder('请输入手机号或用户名')).toBeVisible()
  await expect(field).toBeHidden()
  await other.close()
})

test('a member whose session has ended turns back from the login page on every tab, and sees nothing of theirs', async ({
  browser,
  page,
}) => {
  const other = await browser.newPage()
  const toTab = (name: string) => page.locator('[data-tabbar]').getByText(name).filter({ visible: true }).tap()
  await page.clock.install()
  await page.routeWebSocket('**/api/im', () => {}) // the messenger would tell at once
  for (const [name, path] of TABS) {
    const { tel } = await enter(page)
    await open(page, path)
    await toTab(name === '购物车' ? '消息' : '购物车')
    await changePassword(other, tel)

    await toTab(name)
    await turnBack(page, path)
    await expect(page.getByText(tel)).toHaveCount(0)
    await tap(page, name === '我的' ? '点击登录' : '重新加载')
    await turnBack(page, path)
  }
  await other.close()
})
