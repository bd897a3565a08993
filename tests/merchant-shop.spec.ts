/** What merchants change of their shop is what shoppers see at the next look. */
import { expect, test } from '@playwright/test'
import { enter, newcomer, open, openShop, picture, tap } from './members'

test('a shop tells of itself', async ({ page: merchant, browser }) => {
  const { page: shopper } = await newcomer(browser, '小满')
  await enter(merchant)
  const id = await openShop(merchant, '橹声修伞')
  await open(merchant, '/pages/supplier/editinfo/editinfo')
  await merchant.getByLabel('机构名称').fill('橹声修伞铺')
  await tap(merchant, '服务分类 请选择服务分类')
  await merchant.getByRole('checkbox', { name: '维修安装' }).tap()
  await tap(merchant, '确认')
  await merchant.getByLabel('机构标签').fill('雨天照开')
  await tap(merchant, '添加')
  await merchant.getByRole('checkbox', { name: '当天可取' }).tap()
  await picture(merchant, '添加图片')
  await expect(merchant.getByRole('button', { name: '移除图片' })).toBeVisible()
  await tap(merchant, '保存')
  await tap(merchant, '立即提交')
  await expect(merchant.getByText('提交成功')).toBeVisible()

  await open(shopper, `/pages/shop/supplier/supplier?id=${id}`)
  await expect(shopper.getByRole('heading', { name: '橹声修伞铺' })).toBeVisible()
  await expect(shopper.getByText('公告：雨天照开 当天可取')).toBeVisible()
})
