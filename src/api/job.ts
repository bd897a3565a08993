import type { Id } from '@/domain/record'
import { post } from './request'

/** What somebody tells companies about themselves. */
export const resume = {
  nickname: '',
  avatar: '',
  /** Unix seconds. */
  birthday: 0,
  /** Years. */
  work_time: '',
  career_status: '',
  /** Joined by "@". */
  label: '',
  resume_position: [{ company_industry: '' }],
}

export const getJob = {
  /** `id`: the user's. */
  getResumeDetail: post<{ id: Id }>('/mobile/resume/info').gives(resume),
  /** Sends the user's own to the company that offers the job `id`. */
  sendMyResume: post<{ id: Id }>('/mobile/resume/resume_send'),
  /** Agrees to an interview (1) or refuses it (4). */
  userExchangeInterviewStatus: post<{ id: Id; status: '1' | '4' }>('/mobile/resume/interview_edit'),
}
