/** Becoming a merchant, and what one finds then. */
import { expect, test } from '@playwright/test'
import { decide, enter, everyPicture, newNumber, open, picture, tap } from './members'

test('who is refused applies again, and once approved has a shop with its centre', async ({ page }) => {
  const title = `橹声修伞铺${newNumber().slice(-4)}`
  const mine = '/pages/home/userinfo/userinfo'
  await enter(page)
  await open(page, mine)
  await tap(page, '商家入驻')

  await tap(page, '下一步')
  await expect(page.getByText('请输入公司名称').last()).toBeVisible()
  const typed = {
    公司名称: title,
    公司地址: '橹声街 9 号',
    姓名: '顾小满',
    电话: '15400000001',
    身份证号: '330199199306010028',
  }
  for (const [field, text] of Object.entries(typed)) await page.getByLabel(field, { exact: true }).fill(text)
  await page.getByRole('button', { name: '所属区域' }).tap()
  for (const name of ['浙江省', '杭州市', '拱墅区', '暂不选择']) await tap(page, name)
  await page.getByRole('checkbox').tap()
  await tap(page, '下一步')

  await picture(page, '上传')
  await tap(page, '返回') // to the first step: nothing is lost, not even what is still being sent
  await expect(page.getByLabel('公司名称')).toHaveValue(title)
  await tap(page, '下一步')
  await expect(page.getByRole('button', { name: '更换' })).toBeVisible()
  await everyPicture(page, '上传')
  await tap(page, '下一步')
  await everyPicture(page, '上传')
  await tap(page, '下一步')
  await picture(page, '添加图片')
  await tap(page, '提交')
  await expect(page.getByText('申请已提交，等待管理员审核')).toBeVisible()
  await expect(page.getByRole('button', { name: '审核中' })).toBeDisabled()
  await expect(page.getByRole('checkbox')).toBeChecked()

  await decide(page, title, '营业执照看不清')
  await open(page, '/pages/supplier/apply/apply')
  await expect(page.getByRole('dialog')).toContainText('驳回原因：营业执照看不清')
  await tap(page, '我已了解')
  await page.getByRole('checkbox').tap()
  for (const _ of ['company', 'identity', 'licences']) await tap(page, '下一步')
  await tap(page, '提交')
  await expect(page.getByRole('button', { name: '审核中' })).toBeDisabled()

  await decide(page, title)
  await open(page, mine)
  await expect(page.getByRole('button', { name: '商品发布' })).toBeVisible()
  await expect(page.getByRole('button', { name: '商家入驻' })).toBeHidden()
  await tap(page, '机构中心')
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  const products = page.getByRole('definition').filter({ has: page.getByRole('button', { name: '资源量' }) })
  await expect(products).toHaveText('0')
  await tap(page, '我的店铺')
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  await expect(page.getByText('浙江省杭州市拱墅区')).toBeVisible()
})
