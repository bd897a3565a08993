/** Looking for people: a company is verified, offers its first job, and brings it to a fair. */
import { expect, test } from '@playwright/test'
import { actForCompany, decide, enter, newcomer, offerJob, open, picture, recruit, tap } from './members'

const nameOf = (company: string) => `${company}${Date.now() % 1e6}`

test('a company is refused, verified, and the first job that it offers is found', async ({ browser, page }) => {
  await enter(page)
  const company = nameOf('南风修表')
  await open(page, '/pages/home/userinfo/userinfo')
  await tap(page, '我要招聘')
  await tap(page, '立即前往')
  await page.getByLabel('企业名称').fill(company)
  await page.getByLabel('营业执照号').fill('91330105')
  await page.getByRole('button', { name: '所属行业' }).tap()
  await tap(page, '维修安装')
  await page.getByRole('button', { name: '人员规模' }).tap()
  await tap(page, '20人以下')
  await picture(page, '上传图片')
  await tap(page, '提交认证')
  await tap(page, '立即提交')
  await expect(page.getByRole('button', { name: '审核中' })).toBeDisabled()

  await decide(page, company, '执照拍得不清楚')
  await open(page, '/pages/job/company_approve/company_approve')
  await expect(page.getByRole('alert')).toHaveText('审核不通过！执照拍得不清楚')
  await tap(page, '重新提交认证')
  await tap(page, '立即提交')
  await expect(page.getByRole('button', { name: '审核中' })).toBeDisabled()
  await decide(page, company)
  await open(page, '/pages/job/company_approve/company_approve')
  await expect(page.getByText('我要招聘')).toBeVisible()

  await actForCompany(page)
  await tap(page, '岗位编辑')
  await tap(page, '发布新职位')
  await page.getByRole('button', { name: '岗位类别' }).tap()
  await page.getByRole('tab', { name: '维修安装' }).tap()
  await tap(page, '家电维修')
  await page.getByLabel('招聘职位').fill('修表学徒')
  await page.getByLabel('招聘人数').fill('1')
  await page.getByRole('button', { name: '工作地点' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '橹声' }).first().tap()
  await tap(page, '下一步')
  for (const [row, choice] of [
    ['经验要求', '无需经验'],
    ['职位性质', '全职'],
    ['学历要求', '学历不限'],
  ] as const) {
    await page.getByRole('button', { name: row }).tap()
    await tap(page, choice)
  }
  await page.getByPlaceholder('薪资范围低').fill('6000')
  await page.getByPlaceholder('薪资范围高').fill('4500')
  await page.getByRole('button', { name: '福利待遇' }).tap()
  await tap(page, '师傅带')
  await tap(page, '确定')
  await page.getByLabel('职位描述').fill('先学会坐得住。')
  await tap(page, '确认并发布')
  await expect(page.getByText('最低薪资不能高于最高薪资').first()).toBeVisible()
  await page.getByPlaceholder('薪资范围低').fill('4000')
  // the way back leads to the first step, and nothing is lost
  await tap(page, '返回')
  await expect(page.getByLabel('招聘职位')).toHaveValue('修表学徒')
  await tap(page, '下一步')
  await tap(page, '确认并发布')
  await expect(page.getByRole('article')).toHaveText(/修表学徒.*招聘中.*4000 - 4500/)

  const { page: seeker } = await newcomer(browser, '坐得住的')
  await open(seeker, '/pages/job/seek_job/seek_job')
  await seeker.getByRole('searchbox').fill(company)
  await seeker.getByRole('searchbox').press('Enter')
  await seeker.getByRole('article').filter({ hasText: company }).getByText('修表学徒').tap()
  await expect(seeker.getByText('先学会坐得住。')).toBeVisible()
})

test('a company signs up for a fair with the jobs that it chooses', async ({ browser, page }) => {
  await enter(page)
  const company = nameOf('云雀钟表')
  await recruit(page, company, '钟表学徒')
  await offerJob(page, '挂钟上弦工')
  await actForCompany(page)
  await tap(page, '招聘会')
  await page.getByText('河边街坊招聘会').tap()
  await tap(page, '企业报名')
  await page.getByRole('button', { name: '报名岗位' }).tap()
  await page.getByRole('tab', { name: '维修安装' }).tap()
  await tap(page, '家电维修')
  await tap(page, '确定')
  await page.getByRole('button', { name: '招聘职位' }).tap()
  await page.getByRole('checkbox', { name: '挂钟上弦工' }).tap()
  await tap(page, '确认')
  await page.getByLabel('联系人').fill('沈青')
  await page.getByLabel('联系电话').fill('15400000001')
  await tap(page, '提交报名')
  await tap(page, '立即提交')
  await expect(page.getByRole('button', { name: '修改报名' })).toBeVisible()

  const { page: seeker } = await newcomer(browser, '来赶会的')
  await open(seeker, '/pages/job/fairs_company/fairs_company?jid=1')
  await seeker.getByRole('searchbox').fill(company)
  await seeker.getByRole('searchbox').press('Enter')
  await expect(seeker.getByRole('article')).toHaveText(/^挂钟上弦工/)
})
