/** What cards and pages tell of jobs and people. */
import type { job, talent } from '@/api/job'
import { ageOf, experienceText } from '@/domain/seeker'

/** From 1 on. */
export const WORK_TYPES = ['公共区域', '共享用工', '零散用工']
/** Nothing for the usual one. */
export const workType = (type: number) => (type > 1 && WORK_TYPES[type - 1]) || ''

type Job = typeof job
export const wanted = ({ people_number }: Job) => people_number > 0 && `招聘${people_number}人`
export const factsOf = (about: Job) => [
  about.education,
  about.company_industry,
  about.experience,
  workType(about.work_type),
  wanted(about),
]

type Talent = Pick<typeof talent, 'birthday' | 'work_time' | 'career_status'>
export function factsAbout({ birthday, work_time, career_status }: Talent) {
  const age = ageOf(birthday)
  return [age && `${age}岁`, experienceText(work_time), career_status]
}
