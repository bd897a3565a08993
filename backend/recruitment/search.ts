/** What those who look for work find. */
import type { CompanySearch, JobSearch } from '@/api/job'
import { kilometres, nearer } from '@/domain/distance'
import { parts, same } from '@/domain/record'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import { sizes, station } from './choices'
import { companies, companyBehind } from './companies'
import { isOpen, type Job, jobFor, jobs, openJobsOf, rowFor } from './jobs'

/** So far people go from a station, in kilometres. */
const ON_FOOT = 1.5
/** Whether a job lies in the region, and near the station, that somebody looks in. */
function liesIn(job: Job, { province, city, area, subway_id }: Wanted) {
  const from = subway_id ? kilometres(station(subway_id) ?? job, job) : 0
  return (
    (!province || job.province === province) &&
    (!city || job.city === city) &&
    (!area || job.area === area) &&
    from >= 0 &&
    from <= ON_FOOT
  )
}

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

/** Companies with what they offer; those with most of it come first. `company_size` holds ids. */
export function companiesFor(user: Member | undefined, wanted: { [K in keyof CompanySearch]?: string }) {
  const { title = '', company_industry, company_size = '' } = wanted
  const wantedSizes = sizes.filter(({ id }) => parts(company_size).includes(String(id))).map(({ title }) => title)
  return companies
    .filter(
      (company) =>
        (!company_industry || company.company_industry === company_industry) &&
        (!wantedSizes.length || wantedSizes.includes(company.company_size)),
    )
    .map((company) => rowFor(user, company, openJobsOf(company)))
    .filter((row) => says(title, row.company_title, ...row.recruit.map((job) => job.title)))
    .sort((a, b) => b.recruit.length - a.recruit.length)
}
