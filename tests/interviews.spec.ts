/** From a résumé to the interview: somebody who looks for work and a company, side by side. */
import { expect, type Page, test } from '@playwright/test'
import { actForCompany, enter, newcomer, open, picture, recruit, tap } from './members'

const chatWith = (page: Page, im: string) => open(page, `/pages/chat/chat_page/chat_page?id=${im}&type=C2C`)

test('a résumé is written and sent, its writer invited; both see how the interview goes on', async ({
  browser,
  page: boss,
}) => {
  await enter(boss)
  const company = `云雀钟表${Date.now() % 1e6}`
  const id = await recruit(boss, company, '钟表学徒')
  const { page: seeker, im } = await newcomer(browser, '来学手艺的')

  // who hasn't written a résumé does so on the way
  await open(seeker, `/pages/job/job_detail/job_detail?id=${id}`)
  await tap(seeker, '立即沟通')
  await tap(seeker, '立即咨询')
  await tap(seeker, '更多')
  await seeker.getByRole('button', { name: '发送简历' }).last().tap()
  await seeker.getByRole('radio', { name: '钟表学徒' }).tap()
  await tap(seeker, '立即提交')
  await tap(seeker, '立即发送')
  await tap(seeker, '立即完善')
  await seeker
    .getByRole('button', { name: /未设置/ })
    .first()
    .tap()
  await picture(seeker, '上传图片')
  await seeker.getByLabel('姓名').fill('沈青')
  await tap(seeker, '保存')
  await tap(seeker, '添加求职期望')
  await seeker.getByLabel('期望最低工资').fill('4000')
  await tap(seeker, '保存')
  await tap(seeker, '确认保存')
  await tap(seeker, '确定')
  await expect(seeker.getByText('保存成功')).toBeVisible()
  await tap(seeker, '返回')
  await tap(seeker, '立即提交')
  await tap(seeker, '立即发送')
  await expect(seeker.getByRole('button', { name: /^沈青.*查看简历/ })).toBeVisible()

  await actForCompany(boss)
  await chatWith(boss, im)
  await boss.getByRole('button', { name: /^沈青.*查看简历/ }).tap()
  await expect(boss.getByRole('button', { name: '打招呼' })).toBeVisible()
  await tap(boss, '返回')
  await tap(boss, '更多')
  await tap(boss, '面试邀请')
  await boss.getByRole('radio', { name: '钟表学徒' }).tap()
  await boss.getByRole('button', { name: '面试时间' }).tap()
  await tap(boss, '确定')
  await boss.getByLabel('联系电话').fill('15400000001')
  await boss.getByRole('button', { name: '面试地址' }).tap()
  await boss.getByRole('dialog').getByRole('button', { name: '橹声' }).first().tap()
  await tap(boss, '立即提交')
  await tap(boss, '立即发起')
  await expect(boss.getByText(`${company}向您发出面试邀请`)).toBeVisible()

  await tap(seeker, '同意')
  await tap(seeker, '去同意')
  await expect(boss.getByText('待面试')).toBeVisible()

  await open(boss, '/pages/job/interview_list/interview_list')
  await tap(boss, '签到完成')
  await tap(boss, '立即修改')
  await expect(boss.getByRole('article').getByText('已完成')).toBeVisible()
  await expect(seeker.getByText('已完成')).toBeVisible()
  await open(seeker, '/pages/job/interview_list/interview_list')
  await expect(seeker.getByRole('article')).toHaveText(new RegExp(`公司:${company}已完成`))

  await open(boss, '/pages/job/resume_mutual/resume_mutual')
  await expect(boss.getByRole('article')).toHaveText(/沈青.*投递岗位：钟表学徒/)
  await open(seeker, '/pages/job/resume_mutual/resume_mutual')
  await expect(seeker.getByRole('article')).toHaveText(/钟表学徒/)
})

test('whoever says what they hope for finds jobs for it; turning back asks whether to save', async ({ browser }) => {
  const { page } = await newcomer(browser, '想换工作的')
  await open(page, '/pages/job/post/post')
  await tap(page, '前往添加期望岗位')
  await page.getByRole('button', { name: '行业岗位' }).tap()
  await page.getByRole('tab', { name: '餐饮服务' }).tap()
  await tap(page, '面点师')
  await page.getByLabel('期望最低工资').fill('9000')
  await page.getByLabel('期望最高工资').fill('6000')
  await tap(page, '保存')
  await expect(page.getByText('最低薪资不能高于最高薪资').first()).toBeVisible()
  await page.getByLabel('期望最高工资').fill('12000')
  await tap(page, '保存')
  await expect(page.getByRole('dialog')).toBeHidden()
  await tap(page, '返回')
  await tap(page, '保存')
  await expect(page.getByRole('tab', { name: '面点师' })).toBeVisible()
  await expect(page.getByRole('article').first()).toContainText('面点师')
})
