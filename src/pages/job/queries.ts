import type { Id } from '@/domain/record'
import type { Samples } from '@/engine'

declare module '@/engine' {
  interface Queries {
    /** `work_type`: 2 shared between companies, 3 by the hour or day. */
    '/pages/job/seek_job/seek_job': { work_type?: Id }
    /** What is offered there, and what is chosen so far: lists are joined by "@". */
    '/pages/job/search_page/search_page': { types: Id } & Chosen
    '/pages/job/job_detail/job_detail': { id: Id }
    /** `id`: the owner's, like `uid` of the company. */
    '/pages/job/company_detail/company_detail': { id: Id }
    /** `id`: the user's. */
    '/pages/job/resume_detail/resume_detail': { id: Id }
    /** `post` 1: begins with a new expectation, and goes back once it is saved. */
    '/pages/job/my_resume/my_resume': { post?: 1 }
    /** `im`: the account of the company or of whom it invites; `rid`: the job that is chosen at first. */
    '/pages/job/resume_send/resume_send': { im: string; rid?: Id }
    '/pages/job/interview_send/interview_send': { im: string; rid?: Id }
    '/pages/job/post_form/post_form': { id?: Id }
    /** `id` and `jid`: the fair. */
    '/pages/job/fairs_detail/fairs_detail': { id: Id }
    '/pages/job/fairs_company/fairs_company': { jid: Id }
    '/pages/job/company_apply/company_apply': { id: Id }
  }
  interface Events {
    /** What was chosen on the filter page: what it was opened with, as it stands now. A single trade has a `title` and an `id`. */
    search: { [K in keyof Chosen | 'title' | 'id']?: string }
  }
}

interface Chosen {
  company_industry?: string
  job_keywords?: string
  welfare?: string
  wages_min?: Id
  wages_max?: Id
  education?: string
  experience?: string
  company_size?: string
  province?: string
  city?: string
  area?: string
  latitude?: Id
  longitude?: Id
  subway_id?: Id
  subway_cn?: string
}

export const samples: Samples = {
  '/pages/job/search_page/search_page': { types: 2 },
  '/pages/job/job_detail/job_detail': { id: 7 },
  '/pages/job/company_detail/company_detail': { id: 4 },
  '/pages/job/resume_detail/resume_detail': { id: 51 },
  '/pages/job/resume_send/resume_send': { im: 'c10' },
  '/pages/job/interview_send/interview_send': { im: 'u51' },
  '/pages/job/fairs_detail/fairs_detail': { id: 1 },
  '/pages/job/fairs_company/fairs_company': { jid: 1 },
  '/pages/job/company_apply/company_apply': { id: 1 },
}
