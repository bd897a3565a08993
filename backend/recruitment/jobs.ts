/** What companies offer. Others find what is online; where something else is still linked, it says that it is offline. */
import { type company as companyRecord, jobOffer, type job as jobRecord } from '@/api/job'
import { same } from '@/domain/record'
import { wagesFault } from '@/domain/seeker'
import type { Member } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { add, edit, findRow, need } from '~/rows'
import { table } from '~/seed'
import { isTrade } from './choices'
import { about, type Company, companyNamed, ownCompany } from './companies'
import { kept } from './keeping'

const FIELDS = Object.keys(jobOffer) as (keyof typeof jobOffer)[]
export type Job = typeof jobOffer & {
  id: number
  company: Company
  is_show: number
  is_del: number
  created_time: number
  update_time: number
}

const past = { ...jobOffer, id: 0, uid: 0, is_show: 0, hours_ago: 0, changed: 0 }
export const jobs = table('jobs', past).map(({ uid, hours_ago, changed, ...known }): Job => {
  const company = companyNamed(String(uid))
  return {
    ...known,
    company,
    province: company.company_province,
    city: company.company_city,
    area: company.company_area,
    town: company.company_town,
    add: company.company_add,
    latitude: company.company_latitude,
    longitude: company.company_longitude,
    created_time: now() - hours_ago * HOUR,
    update_time: changed && now() - changed * HOUR,
    is_del: 0,
  }
})
export const jobNamed = (id: string | number) => findRow(jobs, id)

// ---- reading

export const isOpen = ({ is_show }: Job) => is_show === 1
export const openJobsOf = (company: Company) => jobs.filter((job) => job.company === company && isOpen(job))

export const companyFor = (user: Member | undefined, company: Company): typeof companyRecord => ({
  ...about(company),
  recruit_number: openJobsOf(company).length,
  is_collect: Number(kept.company.has(user, company.owner.id)),
})
export const jobFor = (user: Member | undefined, job: Job): typeof jobRecord => ({
  ...job,
  is_collect: Number(kept.job.has(user, job.id)),
  company: companyFor(user, job.company),
})

/** A company with jobs, in lists. */
export const rowFor = (user: Member | undefined, company: Company, offered: Job[]) => ({
  ...companyFor(user, company),
  recruit: offered.map((job) => jobFor(user, job)),
})

// ---- offering

export function ownJob(me: Member, id: string | number) {
  const company = ownCompany(me)
  const job = findRow(jobs, id)
  if (job.company !== company) refuse('只能管理自己公司的岗位')
  return job.is_del ? refuse('该岗位已删除') : job
}
export const jobsOf = (me: Member, is_show: string) => {
  const company = ownCompany(me)
  return jobs
    .filter((job) => job.company === company && !job.is_del && (!is_show || same(job.is_show, is_show)))
    .sort((a, b) => b.created_time - a.created_time)
    .map((job) => jobFor(me, job))
}

type Form = Partial<Record<keyof typeof jobOffer, string>>
function check(form: Form) {
  need(form, { company_industry: '岗位类别', title: '招聘职位', province: '工作地点', add: '门牌号' })
  need(form, { people_number: '招聘人数', experience: '经验要求', job_nature: '职位性质', education: '学历要求' })
  need(form, { wages_min: '最低薪资', wages_max: '最高薪资', welfare: '福利待遇', introduce: '职位描述' })
  const { people_number = '', company_industry = '' } = form
  if (!isTrade(company_industry)) refuse('请选择岗位类别')
  if (!/^\d{1,4}$/.test(people_number)) refuse('招聘人数格式错误')
  const fault = wagesFault(form)
  if (fault) refuse(fault)
  return form
}

export function offer(me: Member, form: Form) {
  const company = ownCompany(me)
  const job = edit({ ...jobOffer }, check(form), FIELDS)
  const time = { created_time: now(), update_time: 0 }
  add(jobs, { ...job, ...time, id: 0, company, is_show: 1, is_del: 0 })
}
export function rewrite(me: Member, id: string, form: Form) {
  const job = ownJob(me, id)
  edit<typeof jobOffer>(job, check(form), FIELDS)
  job.update_time = now()
}
export function putOnline(me: Member, id: string, is_show: string) {
  if (!/^[01]$/.test(is_show)) refuse('岗位状态错误')
  ownJob(me, id).is_show = Number(is_show)
}
export const drop = (me: Member, id: string) => void Object.assign(ownJob(me, id), { is_show: 0, is_del: 1 })
