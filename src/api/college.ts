import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

export const collegeInfo = {
  id: 0,
  title: '',
  piclink: '',
  video: '',
  /** Markup. */
  content: '',
  /** 1: it ends with an exam. */
  is_examination: 0,
  /** The user's best score, and how many have sat the exam. */
  fraction: 0,
  number: 0,
  id_collect: false,
}
/** `did`: the course; `created_time`: when it was collected. */
export const collegeCollectRow = { did: 0, title: '', piclink: '', created_time: 0 }

/** `content`: the options as JSON. */
export const collegeQuestion = { id: 0, title: '', content: '' }
/** An exam that somebody has sat. */
export const collegeScore = {
  /** The course. */
  did: 0,
  fraction: 0,
  /** The share of right answers, from 0 to 1. */
  rate: 0,
  /** In seconds. */
  duration: 0,
  /** What the college says about such a score, in markup. */
  fraction_ar: maybe({ content: '' }),
}
export const examRecord = { id: 0, did: 0, title: '', fraction: 0, created_time: 0 }

export const getCollege = {
  getCollegeList: post<Paging>('/mobile/discuss/lists').gives([collegeInfo]),
  getCollegeInfo: post<{ id: Id }>('/mobile/discuss/info').gives(collegeInfo),
  confirmCollectCollege: post<{ id: Id }>('/mobile/discuss/add_collect'),
  cancelCollectCollege: post<{ id: Id }>('/mobile/discuss/del_collect').gives(''),
  getMyCollectCollege: post<Paging>('/mobile/discuss/my_collect').gives([collegeCollectRow]),

  // ---- exams
  getCollectQuestion: post<{ id: Id }>('/mobile/discuss/discuss_title').gives([collegeQuestion]),
  /** `answer`: JSON with the text of the chosen option for each question. Answers the id of the attempt. */
  submitCollectQuestion: post<{ id: Id; duration: number; answer: string }>('/mobile/discuss/examination').gives(''),
  getCollectScore1: post<{ /** The attempt. */ id: Id }>('/mobile/discuss/examination_info').gives(collegeScore),
  /** The best attempt. */
  getCollectScore2: post<{ /** The course. */ id: Id }>('/mobile/discuss/examination_info2').gives(collegeScore),
  /** What the user has sat: how often in all, how often in the last seven days, and the attempts. */
  getExamRecords: post<Paging>('/mobile/discuss/examination_lists').gives({ sum: 0, week: 0, lists: [examRecord] }),
}
