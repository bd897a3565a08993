/** Neighbours look for and offer things: what is asked depends on the category. */
import { expect, type Page, test } from '@playwright/test'
import { enter, newcomer, open, picture, recharge, tap } from './members'

const says = (page: Page, text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible()

test('a flat is offered with fields of all kinds, found by its category and reserved; its writer learns of it, also without it', async ({
  page,
  browser,
}) => {
  const title = `桥边两居${Date.now()}`
  await enter(page)
  await open(page, '/pages/sub/cityinfo/add')
  await tap(page, '房屋出租')
  await tap(page, '整租')
  await page.getByLabel('标题').fill(title)
  await page.getByLabel('月租').fill('3600 元')
  await tap(page, '立即提交')
  await says(page, '请选择户型')
  await page.getByRole('radio', { name: '两居' }).tap()
  for (const name of ['电梯', '空调']) await page.getByRole('checkbox', { name }).tap()
  await page.getByRole('button', { name: '所在区域' }).tap()
  for (const name of ['浙江省', '杭州市', '拱墅区']) await tap(page, name)
  await page.getByRole('button', { name: '看房时间' }).tap()
  await tap(page, '确定')
  await page.getByLabel('入住要求').fill('爱惜地板')
  await page.getByLabel('联系人').fill('沈青')
  await page.getByLabel('联系电话').fill('154 0000 0001')
  await page.getByLabel('标签').fill('近地铁@可养猫')
  await picture(page, '添加图片')
  await tap(page, '立即提交')
  await says(page, '【房屋出租-整租 】') // among one's own

  const { page: neighbour } = await newcomer(browser, '想搬家的人')
  await open(neighbour, '/pages/sub/cityinfo/index')
  await neighbour.getByRole('tab', { name: '房屋出租' }).tap()
  const card = neighbour.getByRole('article').filter({ hasText: title })
  await expect(card).toContainText(/配套：空调、电梯\s*所在区域：浙江省杭州市拱墅区\s*看房时间：20\d\d-/)
  await card.getByRole('button', { name: title }).tap()
  await tap(neighbour, '一键预约')
  await neighbour.getByLabel('联系姓名').fill('林小满')
  await neighbour.getByLabel('联系电话').fill('15400000002')
  await tap(neighbour, '关闭')
  await tap(neighbour, '一键预约')
  await neighbour.getByPlaceholder('请在这里输入您的预约信息').fill('周六下午能看吗')
  await tap(neighbour, '确认提交')
  await says(neighbour, '提交成功')

  await open(page, '/pages/sub/cityinfo/myinfo')
  await tap(page, '删除')
  await tap(page, '立即删除')
  await says(page, '删除成功')
  await open(page, '/pages/sub/cityinfo/myreserve') // whoever has reserved still comes
  const reserved = page.getByRole('article').filter({ hasText: title })
  for (const text of ['林小满', '15400000002', '周六下午能看吗']) await expect(reserved).toContainText(text)
})

test('a classified is changed without losing an answer, and stands above the others once that is paid', async ({
  page,
}) => {
  await enter(page)
  const said = {
    pay: '每月 6500 元',
    employment: '全职',
    benefits: '包吃@日结',
    begin: '1798000000',
    experience: '不限',
  }
  await page.evaluate(async (said) => {
    const who = { contacts_name: '沈青', contacts_phone: '15400000001' }
    const where = { longitude: '', latitude: '', address: '' }
    const what = { id: 21, title: '招早班师傅', remark: '', label: '', img: '[]' }
    await (await window.__api()).getCityinfo.submitAddCityinfo({ ...what, ...who, ...where, ...said })
  }, said)
  const stored = () =>
    page.evaluate(async () => {
      const { getCityinfo } = await window.__api()
      const mine = await getCityinfo.getCityinfoList({ page: 1, page_size: 9, type: 1 })
      const [{ title, field, top_time }] = mine.result as [
        { title: string; field: { iden: string; value: string }[]; top_time: number },
      ]
      return { title, top_time, said: Object.fromEntries(field.map(({ iden, value }) => [iden, value])) }
    })

  await open(page, '/pages/sub/cityinfo/myinfo')
  await tap(page, '编辑')
  await page.getByLabel('标题').fill('招夜班师傅')
  await page.getByRole('checkbox', { name: '日结' }).tap()
  await tap(page, '立即提交')
  await says(page, '招夜班师傅')
  expect(await stored()).toEqual({ title: '招夜班师傅', top_time: 0, said: { ...said, benefits: '包吃' } })

  await recharge(page, 8)
  for (const outcome of ['置顶成功', /余额不足/]) {
    await tap(page, '置顶')
    await says(page, '是否花费5.00余额置顶1440分钟')
    await tap(page, '立即置顶')
    await says(page, outcome)
  }
  const { top_time } = await stored()
  expect(top_time - Date.now() / 1000).toBeCloseTo(86_400, -3)
})
