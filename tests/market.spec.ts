/** What neighbours sell each other. */
import { expect, type Page, test } from '@playwright/test'
import { enter, newcomer, open, payByWechat, picture, tap } from './members'

const says = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible()
const type = (page: Page, field: string, text: string) => page.getByPlaceholder(field, { exact: true }).fill(text)
async function place(page: Page, field: string) {
  await page.getByRole('button', { name: field }).tap()
  await page.getByRole('dialog').last().getByRole('button', { name: '橹声' }).first().tap()
}
const balance = (page: Page) =>
  page.evaluate(async () => {
    const { getUser } = await window.__api()
    return ((await getUser.getUserInfo()).result as { money: string }).money
  })

test('a bicycle is offered, asked about, paid, sent and received, and then its seller has the money', async ({
  page,
  browser,
}) => {
  const bicycle = `自行车${Date.now()}，铃铛很响`
  await enter(page)
  await open(page, '/pages/sub/market/issue_market?cate=代步')
  await type(page, '描述一下宝贝的品牌型号、货品来源', bicycle)
  await picture(page, '添加图片')
  await place(page, '请选择位置')
  await type(page, '请输入联系人', '沈青')
  await type(page, '请输入联系电话', '15400000001')
  await type(page, '请输入价格', '180.5')
  await tap(page, '发布')
  await tap(page, '立即提交')
  await expect(page.getByRole('button', { name: '编辑' })).toBeVisible() // among the seller's own

  const { page: buyer } = await newcomer(browser, '想骑车的人')
  await open(buyer, '/pages/sub/market/index')
  await buyer.getByRole('tab', { name: '代步' }).tap()
  await buyer.getByText(bicycle).tap()
  await tap(buyer, '说点什么吧')
  await type(buyer, '说点什么呢?', '骑得动上坡吗')
  await buyer.getByRole('dialog').getByRole('button', { name: '发表' }).tap()
  await says(buyer, '1条留言')
  await tap(buyer, '我想要')
  await type(buyer, '请输入联系人', '白鹭')
  await type(buyer, '请输入手机号', '15400000002')
  await place(buyer, '定位区域')
  await tap(buyer, '立即下单')
  await buyer.getByRole('radio', { name: '微信支付' }).waitFor()

  await open(page, '/pages/sub/market/market_list?types=1')
  await says(page, bicycle)
  await expect(page.getByRole('button', { name: '编辑' })).toHaveCount(0) // ordered things stay as they are
  await payByWechat(buyer, '确认支付', '立即支付')

  await open(page, '/pages/sub/market/market_list?types=2')
  await tap(page, '查看订单')
  await says(page, '白鹭') // to whom it goes
  await tap(page, '返回')
  await tap(page, '发货')
  await type(page, '请输入发货单号', 'YZ7310045518')
  await page.getByRole('button', { name: '快递公司' }).tap()
  await tap(page, '其他')
  await tap(page, '提交')
  await tap(page, '立即提交')
  await says(page, '已发货')
  await expect(page.getByRole('button', { name: '发货', exact: true })).toHaveCount(0)
  expect(await balance(page)).toBe('0.00')

  await open(buyer, '/pages/sub/market/market_list?types=3')
  await tap(buyer, '查看订单')
  await tap(buyer, '确认收货')
  await buyer.getByRole('dialog').getByRole('button').last().tap()
  await says(buyer, '已完成')
  expect(await balance(page)).toBe('180.50')
})

test('whoever is about to order what its seller has just changed sees it anew first, and nothing is ordered', async ({
  page,
  browser,
}) => {
  const lamp = `台灯${Date.now()}`
  await enter(page)
  const change = await page.evaluate(async (title) => {
    const { getMarket, getUser } = await window.__api()
    const from = { mail_name: '沈青', mail_tel: '15400000001', mail_address: '橹声街 9 号' }
    const place = { mail_latitude: '30.32', mail_longitude: '120.14' }
    const about = { title, piclink: 'a.webp', cate: '家具', how_new: '九成新', delivery_type: 2 as const }
    await getMarket.issueMarketProduct({ ...about, ...from, ...place, price: '30' })
    const { id } = (await getUser.getUserInfo()).result as { id: number }
    const [made] = (await getMarket.getMarketList({ id })).result as { id: number }[]
    return { ...about, ...from, ...place, price: '300', id: made!.id, types: '' }
  }, lamp)

  const { page: buyer } = await newcomer(browser, '看书的人')
  await open(buyer, `/pages/sub/market/market_detail?id=${change.id}`)
  await tap(buyer, '我想要')
  await page.evaluate(async (change) => (await window.__api()).getMarket.editMarketProduct(change), change)
  await tap(buyer, '立即下单')
  await says(buyer, '卖家刚刚修改了信息，请再看一遍')
  await expect(buyer.getByRole('dialog')).toBeHidden()
  await says(buyer, /300\.00/)
  await tap(buyer, '我想要')
  await tap(buyer, '立即下单')
  await expect(buyer.getByRole('radio', { name: '微信支付' })).toBeVisible()
  await expect(buyer.getByText(/300\.00/).last()).toBeVisible()
})
