/** What cards tell of jobs, and of people who look for one. */
import type { job, resume } from '@/api/job'
import { type Id, parts } from '@/domain/record'
import { ageOf } from '@/domain/seeker'
import { makeCard } from './cards'

export const resumeCard = (id: Id, about: typeof resume) =>
  makeCard('resume', id, { ...about, id, age: ageOf(about.birthday), label_list: parts(about.label) })

/** The fields of a job's card; `time` is when somebody begins to talk about it. */
export function jobSummary({ company, introduce, ...about }: typeof job) {
  const { company_logo = '', company_title = '', company_size = '' } = company ?? {}
  return { ...about, company_logo, company_title, company_size, welfareList: parts(about.welfare), time: Date.now() }
}
