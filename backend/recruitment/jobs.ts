/** What companies offer. Others find what is online; where something else is still linked, it says that it is offline. */
import type { CompanySearch, company as companyRecord, JobSearch, job as jobRecord } from '@/api/job'
import { kilometres, nearer } from '@/domain/distance'
import { parts, same } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { add, edit, findRow, need } from '~/rows'
import { table } from '~/seed'
import { isTrade, sizes, station } from './choices'
import { about, type Company, companies, companyBehind, companyNamed, ownCompany } from './companies'
import { kept } from './keeping'

/** What a company writes. */
const written = {
  title: '',
  company_industry: '',
  work_type: 0,
  people_number: 0,
  province: '',
  city: '',
  area: '',
  town: '',
  add: '',
  latitude: 0,
  longitude: 0,
  experience: '',
  job_nature: '',
  education: '',
  wages_min: 0,
  wages_max: 0,
  job_keywords: '',
  industry_demand: '',
  welfare: '',
  introduce: '',
}
const FIELDS = Object.keys(written) as (keyof typeof written)[]
export type Job = typeof written & {
  id: number
  company: Company
  is_show: number
  created_time: number
  update_time: number
  /** It stays readable where it is linked, like one that is offline. */
  isDeleted: boolean
}

const past = { ...written, id: 0, uid: 0, is_show: 0, hours_ago: 0, changed: 0 }
const jobs = table('jobs', past).map(({ uid, hours_ago, changed, ...known }): Job => {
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
    isDeleted: false,
  }
})
export const jobNamed = (id: string | number) => findRow(jobs, id)

// ---- reading

const isOpen = ({ is_show, isDeleted }: Job) => is_show === 1 && !isDeleted
export const openJobsOf = (company: Company) => jobs.filter((job) => job.company === company && isOpen(job))

export const companyFor = (user: Member | undefined, company: Company): typeof companyRecord => ({
  ...about(company),
  recruit_number: openJobsOf(company).length,
  is_collect: Number(kept.company.has(user, company.owner.id)),
})
export const jobFor = (user: Member | undefined, { isDeleted, ...job }: Job): typeof jobRecord => ({
  ...job,
  is_show: isDeleted ? 0 : job.is_show,
  is_collect: Number(kept.job.has(user, job.id)),
  company: companyFor(user, job.company),
})

/** Whether something tells of all the searched words. */
export function says(searched: string, ...texts: string[]) {
  const text = texts.join(' ').toLowerCase()
  return searched
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word))
}

/** So far people go from a station, in kilometres. */
const ON_FOOT = 1.5
/** Whether a place lies in the region, and near the station, that somebody looks in. */
function liesIn(place: Place, { province, city, area, subway_id }: Partial<Record<string, string>>) {
  const from = subway_id ? kilometres(station(subway_id) ?? place, place) : 0
  return (
    (!province || place.province === province) &&
    (!city || place.city === city) &&
    (!area || place.area === area) &&
    from >= 0 &&
    from <= ON_FOOT
  )
}
type Place = Pick<Job, 'province' | 'city' | 'area' | 'latitude' | 'longitude'>

type Wanted = Partial<Record<keyof JobSearch, string>>
/** The newest first, or the nearest; with `hopes`, what somebody hopes for before all else. */
export function jobsFor(user: Member | undefined, wanted: Wanted, hopes: string[] = []) {
  const { title = '', wages_min, wages_max, work_type, id, company_im } = wanted
  const from = station(wanted.subway_id ?? '') ?? { latitude: wanted.latitude ?? '', longitude: wanted.longitude ?? '' }
  const far = (job: Job) => kilometres(from, job)
  const among = (value: string, list = '') => !list || parts(list).includes(value)
  return jobs
    .filter((job) => {
      const { company } = job
      return (
        isOpen(job) &&
        (!id || same(company.owner.id, id)) &&
        (!company_im || company === companyBehind(company_im)) &&
        says(title, job.title, company.company_title, job.company_industry, job.job_keywords) &&
        among(job.company_industry, wanted.company_industry) &&
        among(job.education, wanted.education) &&
        among(job.experience, wanted.experience) &&
        among(company.company_size, wanted.company_size) &&
        liesIn(job, wanted) &&
        (!Number(wages_min) || job.wages_max >= Number(wages_min)) &&
        (!Number(wages_max) || job.wages_min <= Number(wages_max)) &&
        (!work_type || same(job.work_type, work_type))
      )
    })
    .sort(
      (a, b) =>
        Number(hopes.includes(b.company_industry)) - Number(hopes.includes(a.company_industry)) ||
        (wanted.area ? 0 : nearer(far(a), far(b))) ||
        b.created_time - a.created_time,
    )
    .map((job) => jobFor(user, job))
}

const placeOf = (company: Company): Place => ({
  province: company.company_province,
  city: company.company_city,
  area: company.company_area,
  latitude: company.company_latitude,
  longitude: company.company_longitude,
})
/** Companies with what they offer; those with most of it come first. `company_size` holds ids. */
export function companiesFor(user: Member | undefined, wanted: { [K in keyof CompanySearch]?: string }) {
  const { title = '', company_industry, company_size = '' } = wanted
  const wantedSizes = sizes.filter(({ id }) => parts(company_size).includes(String(id))).map(({ title }) => title)
  return companies
    .filter(
      (company) =>
        (!company_industry || company.company_industry === company_industry) &&
        (!wantedSizes.length || wantedSizes.includes(company.company_size)) &&
        liesIn(placeOf(company), wanted),
    )
    .map((company) => rowFor(user, company, openJobsOf(company)))
    .filter((row) => says(title, row.company_title, ...row.recruit.map((job) => job.title)))
    .sort((a, b) => b.recruit.length - a.recruit.length)
}
export const rowFor = (user: Member | undefined, company: Company, offered: Job[]) => ({
  ...companyFor(user, company),
  recruit: offered.map((job) => jobFor(user, job)),
})

// ---- offering

export function ownJob(me: Member, id: string | number) {
  const company = ownCompany(me)
  const job = findRow(jobs, id)
  if (job.company !== company) refuse('只能管理自己公司的岗位')
  return job.isDeleted ? refuse('该岗位已删除') : job
}
export const jobsOf = (me: Member, is_show: string) => {
  const company = ownCompany(me)
  return jobs
    .filter((job) => job.company === company && !job.isDeleted && (!is_show || same(job.is_show, is_show)))
    .sort((a, b) => b.created_time - a.created_time)
    .map((job) => jobFor(me, job))
}

const isAmount = (text: string) => /^\d{1,7}(\.\d{1,2})?$/.test(text)
type Form = Partial<Record<keyof typeof written, string>>
function check(form: Form) {
  need(form, { company_industry: '岗位类别', title: '招聘职位', province: '工作地点', add: '门牌号' })
  need(form, { people_number: '招聘人数', experience: '经验要求', job_nature: '职位性质', education: '学历要求' })
  need(form, { wages_min: '最低薪资', wages_max: '最高薪资', welfare: '福利待遇', introduce: '职位描述' })
  const { wages_min = '', wages_max = '', people_number = '', company_industry = '' } = form
  if (!isTrade(company_industry)) refuse('请选择岗位类别')
  if (!/^\d{1,4}$/.test(people_number)) refuse('招聘人数格式错误')
  if (!isAmount(wages_min) || !isAmount(wages_max)) refuse('薪资格式错误')
  if (Number(wages_min) > Number(wages_max)) refuse('最低薪资不能高于最高薪资')
  return form
}

export function offer(me: Member, form: Form) {
  const company = ownCompany(me)
  const job = edit({ ...written }, check(form), FIELDS)
  const time = { created_time: now(), update_time: 0 }
  add(jobs, { ...job, ...time, id: 0, company, is_show: 1, isDeleted: false })
}
export function rewrite(me: Member, id: string, form: Form) {
  const job = ownJob(me, id)
  edit<typeof written>(job, check(form), FIELDS)
  job.update_time = now()
}
export function putOnline(me: Member, id: string, is_show: string) {
  if (!/^[01]$/.test(is_show)) refuse('岗位状态错误')
  ownJob(me, id).is_show = Number(is_show)
}
export const drop = (me: Member, id: string) => {
  ownJob(me, id).isDeleted = true
}
