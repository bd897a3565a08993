/** What merchants change of their shop is what shoppers see at the next look. */
import { expect, type Page, test } from '@playwright/test'
import type { ShopCate } from '../src/api/supplier'
import { buy, decide, enter, newcomer, open, openShop, picture, tap } from './members'

test('a shop tells of itself', async ({ page: merchant, browser }) => {
  const { page: shopper } = await newcomer(browser, '小满')
  await enter(merchant)
  const id = await openShop(merchant, '橹声修伞')
  await open(merchant, '/pages/supplier/editinfo/editinfo')
  await merchant.getByLabel('机构名称').fill('橹声修伞铺')
  await tap(merchant, '返回')
  await tap(merchant, '继续编辑')
  await tap(merchant, '服务分类 请选择服务分类')
  await merchant.getByRole('checkbox', { name: '维修安装' }).tap()
  await tap(merchant, '确认')
  await merchant.getByLabel('机构标签').fill('雨天照开')
  await tap(merchant, '添加')
  await merchant.getByRole('checkbox', { name: '当天可取' }).tap()
  await picture(merchant, '添加图片')
  await expect(merchant.getByRole('button', { name: '移除图片' })).toBeVisible()
  const rings = merchant.getByRole('switch', { name: '新订单语音提醒' })
  await rings.tap()
  await expect(rings).not.toBeChecked()
  const ringing = () => merchant.evaluate(() => JSON.parse(localStorage.lifeData).userInfo.is_voice as number)
  await expect.poll(ringing, 'it stops at once').toBe(0)
  await tap(merchant, '保存')
  await tap(merchant, '立即提交')
  await expect(merchant.getByText('提交成功')).toBeVisible()
  await open(merchant, '/pages/supplier/editinfo/editinfo')
  await expect(merchant.getByLabel('机构名称')).toHaveValue('橹声修伞铺')
  await expect(rings).not.toBeChecked()

  await open(shopper, `/pages/shop/supplier/supplier?id=${id}`)
  await expect(shopper.getByRole('heading', { name: '橹声修伞铺' })).toBeVisible()
  await expect(shopper.getByText('公告：雨天照开 当天可取')).toBeVisible()
})

/** The merchant sells something, in the first category below the first one where there is any. */
async function sell(page: Page, title: string, stock = '9') {
  const what = { title, stock }
  await page.evaluate(async ({ title, stock }) => {
    const { getSupplier } = await window.__api()
    const [first] = (await getSupplier.getSupplierCateListTree()).result as ShopCate[]
    const figures = { price: '39', cost_price: '20', stock }
    const sku_json = JSON.stringify([{ ...figures, iden: '', hid: '', rating_json: [] }])
    const piclink = JSON.stringify([{ id: 0, piclink: 'product/2201.webp' }])
    const look = { piclink, content: '', content1: '一拍就亮', pro_params: '[]', commodity_protection: '' }
    const platform = { cate_id: 910, cate_cn: '', cate_father: '' }
    const own = { shop_cate_id: first?.z[0]?.id ?? 0, shop_cate_cn: '', shop_cate_father: '' }
    const post = { weight: '', weight_fix: 'G', is_mail: 1, delivery_address: '' }
    const sold = { ...figures, market_price: '', sku_id: 0, sku_cn: '', sku_json, attr: '[]' }
    await getSupplier.addSupplierShop({ title, ...look, ...platform, ...own, ...post, ...sold })
  }, what)
  await decide(page, title)
}

test('a category of the shop is added, filled, and found on its page', async ({ page: merchant, browser }) => {
  const { page: shopper } = await newcomer(browser, '小满')
  await enter(merchant)
  const id = await openShop(merchant, '橹声灯铺')
  await open(merchant, '/pages/supplier/shop_cate_tree/shop_cate_tree')
  const name = async (title: string) => {
    await merchant.getByLabel('分类标题').fill(title)
    await tap(merchant, '确认')
    await expect(merchant.getByRole('dialog')).toHaveCount(0)
  }
  await tap(merchant, '添加分类')
  await name('夜里用的')
  await tap(merchant, '更多：夜里用的')
  await tap(merchant, '添加子分类')
  await name('床头灯')
  await tap(merchant, '夜里用的 1个子分类')
  await expect(merchant.getByText('床头灯')).toBeVisible()
  await sell(merchant, '小夜灯 拍一下就亮')

  await open(shopper, `/pages/shop/supplier/supplier?id=${id}`)
  await shopper.getByRole('tab', { name: '夜里用的' }).tap()
  await expect(shopper.getByRole('tab', { name: '床头灯' })).toHaveAttribute('aria-selected', 'true')
  await expect(shopper.getByText('小夜灯 拍一下就亮')).toBeVisible()
})

test('who looks at the last pieces reads how many others have left, and that the last one is gone', async ({
  page: merchant,
  browser,
}) => {
  const { page: late } = await newcomer(browser, '小满')
  const { page: fast } = await newcomer(browser, '阿布')
  await enter(merchant)
  const shop = await openShop(merchant, '橹声布铺')
  await sell(merchant, '纱布毛巾 只剩两条', '2')
  await open(late, `/pages/shop/supplier/supplier?id=${shop}`)
  await late.getByText('纱布毛巾 只剩两条').tap()
  await expect(late.getByRole('button', { name: '立即购买' })).toBeVisible()
  const id = Number(new URL(late.url()).searchParams.get('id'))
  await tap(late, '进店看看')
  await expect(late).toHaveURL(/supplier\/supplier/)
  await buy(fast, id)
  await tap(late, '返回')
  await expect(late.getByText('已销售1+')).toBeVisible()
  await tap(late, '立即购买')
  await expect(late.getByText('库存：1件')).toBeVisible()

  await buy(fast, id)
  await late.getByRole('button', { name: /立即支付/ }).tap()
  await expect(late.getByText('商品已售罄')).toBeVisible()
  await expect(late.getByText('库存：0件')).toBeVisible()
})
