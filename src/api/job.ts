/** Work: companies and what they offer, résumés, interviews, fairs and trainings. Visitors ask the same as members. */
import { regions } from '@/domain/address'
import { profile } from '@/domain/person'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

/** A choice that the platform offers; records keep its title. */
export const jobOption = { id: 0, title: '' }
/** Trades in three levels: a company has one of the first, a training of the second, a job of the third. */
export const trade = { ...jobOption, z: [{ ...jobOption, z: [jobOption] }] }
export const subwayLine = { line: '', site_ar: [{ id: 0, site: '', latitude: 0, longitude: 0 }] }

/** Where something takes place. */
export const place = { ...regions, add: '', latitude: 0, longitude: 0 }

/** What a company tells about itself. */
export const companyProfile = {
  company_title: '',
  company_logo: '',
  company_types: '',
  company_industry: '',
  company_size: '',
  company_introduce: '',
  /** Pictures joined by "@". */
  company_piclink: '',
  company_province: '',
  company_city: '',
  company_area: '',
  company_town: '',
  company_add: '',
  company_latitude: 0,
  company_longitude: 0,
}
export const company = {
  ...companyProfile,
  /** Its owner's id, which stands for the company. */
  uid: 0,
  company_im: '',
  company_industry_cn: [''],
  /** Missing where nobody has counted. */
  recruit_number: undefined as Id | undefined,
  is_collect: 0,
}

/** What a company writes about a job. Choices are titles; where there may be several, they are joined by "@". */
export const jobOffer = {
  ...place,
  title: '',
  company_industry: '',
  /** 1: as usual, 2: shared between companies, 3: by the hour or day. */
  work_type: 0,
  people_number: 0,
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
export const job = {
  ...jobOffer,
  id: 0,
  /** 0: offline; nobody can apply for it. */
  is_show: 0,
  /** 1: it was deleted, and can still be read where it is linked. */
  is_del: 0,
  is_collect: 0,
  created_time: 0,
  /** 0: never changed. */
  update_time: 0,
  company: maybe(company),
}
/** With their jobs; `all_num` of them in all. */
const companies = { data: [{ ...company, recruit: [job] }], all_num: 0 }

/** The lists of a résumé: what somebody hopes for, work (`type` 1) and projects (2), and what they have learned and made. */
export const resumeLists = {
  resume_position: [{ company_industry: '', wages_min: '', wages_max: '', province: '', city: '', area: '' }],
  resume_work_1: [{ type: 1, company: '', position: '', work: '', start_time: '', end_time: '' }],
  resume_work_2: [{ type: 2, company: '', position: '', work: '', start_time: '', end_time: '' }],
  resume_education: [{ school: '', speciality: '', degree: '', start_time: '', end_time: '' }],
  past_train: [{ title: '', content: '', start_time: '', end_time: '' }],
  past_certificate: [{ title: '', time: '' }],
  past_works: [{ title: '', piclinkList: [''] }],
}
/** What somebody tells companies about themselves. */
export const resumeFacts = {
  nickname: '',
  avatar: '',
  /** 1 male, 2 female. */
  sex: 0,
  /** Unix seconds. */
  birthday: 0,
  /** Years. */
  work_time: '',
  career_status: '',
  past_people: '',
  /** Joined by "@". */
  label: '',
}
const { resume_position, resume_work_1, resume_work_2, resume_education } = resumeLists
export const resume = {
  ...resumeFacts,
  resume_position,
  resume_work_1,
  resume_work_2,
  resume_education,
  /** Only its owner reads it. */
  wechat: '',
  gzjy: 0,
  /** JSON texts of the lists above. */
  past_train: '',
  past_certificate: '',
  past_works: '',
  im: '',
  username: '',
  is_collect: 0,
}
/** Somebody who looks for work, in lists. `recruit`: the job that they have applied for. */
export const talent = { ...resumeFacts, resume_position, resume_work_1, uid: 0, recruit: maybe(job) }

/** When and where somebody is invited. */
export const invitation = { ...place, time: 0, tel: '' }
/** `status`: 0 waits, 1 agreed, 2 over, 3 cancelled, 4 refused. */
export const interview = {
  ...invitation,
  id: 0,
  status: '',
  /** The message that carries it, between these two accounts. */
  mes_id: '',
  user_im: '',
  boss_im: '',
  created_time: 0,
  ...profile,
  recruit: { company_logo: '', company_title: '' },
  r_title: '',
  r_wages_min: 0,
  r_wages_max: 0,
}

export const fair = {
  ...place,
  id: 0,
  title: '',
  piclink: '',
  organizer: '',
  start_time: 0,
  end_time: 0,
  /** Companies, trades, jobs and people. */
  number_qy: 0,
  number_zw: 0,
  number_gw: 0,
  number_user: 0,
  /** Markup. */
  info: '',
  is_collect: 0,
}
/** What a company brings to a fair: trades and the ids of its jobs, joined by "@". Without an `id` it hasn't signed up. */
export const fairEntry = { id: 0, company_industry: '', recruit_id: '', name: '', tel: '' }

export const training = {
  ...place,
  id: 0,
  title: '',
  /** Who gives it, and how many they give. */
  c_title: '',
  c_piclink: '',
  course: 0,
  start_time: 0,
  end_time: 0,
  info: '',
  /** Pictures joined by "@". */
  piclink: '',
  user: [{ avatar: '' }],
  number_user: 0,
  is_sign_up: 0,
}

/** What a company is verified by. */
export const companyApplication = {
  company_title: '',
  company_license: '',
  company_license_img: '',
  company_industry: '',
  company_industry_cn: '',
  company_size: '',
  /** 0 under review, 1 approved, 2 refused for the reason in `admin_remark`; left out: not yet applied. */
  is_check: undefined as Id | undefined,
  admin_remark: '',
}

const rows = <R>(row: R) => ({ data: [row] })

/** Empty texts filter nothing. Lists are joined by "@". */
export interface JobSearch {
  title?: string
  company_industry?: string
  province?: string
  city?: string
  area?: string
  wages_min?: Id
  wages_max?: Id
  education?: string
  experience?: string
  company_size?: string
  /** A station: jobs around it. */
  subway_id?: Id
  subway_cn?: string
  /** The nearest first. */
  latitude?: Id
  longitude?: Id
  work_type?: Id
  /** 1: what suits the user. */
  is_mate?: 1
  /** Of this company, or of the one behind this messaging account. */
  id?: Id
  company_im?: string
  /** The home page calls it so. */
  pageSize?: number
}
interface TalentSearch {
  title?: string
  company_industry?: string
  province?: string
  city?: string
  area?: string
  degree?: string
  work_time?: string
  career_status?: string
  pageSize?: number
}
export interface CompanySearch {
  title?: string
  /** Ids, joined by "@". */
  company_size?: string
  company_industry?: Id
  /** Those at this fair. */
  jid?: Id
}
interface FairSearch {
  title?: string
  is_top?: 1
  cate_id?: Id
  /** Together: those that the user has kept. */
  type?: 4
  is_collect?: 1
}
export interface TrainingSearch {
  title?: string
  is_top?: 1
  company_industry?: string
  /** 1: those that the user takes part in. */
  is_user?: 1
}

type Form<R> = { [F in keyof R]: Id }
export type JobForm = Form<typeof jobOffer>
/** The lists are JSON texts. */
export type ResumeForm = Form<typeof resumeFacts & typeof resumeLists & { wechat: string }>
/** `im`: who is invited; `rid`: for which job, with its title. The company is named as on the card in the chat. */
type Invitation = Form<typeof invitation> &
  Record<'im' | 'rid_cn' | 'company_logo' | 'company_title', string> & { rid: Id }

const own = {
  // ---- what can be chosen

  /** 1 experience, 2 nature of the job, 3 education, 5 keywords, 6 demands, 7 benefits. */
  getPostField: post<{ type: 1 | 2 | 3 | 5 | 6 | 7 }>('/mobile/company/recruit_set').gives([jobOption]),
  getCompanySizeOption: post('/mobile/company/company_size').gives([jobOption]),
  getIndustryTree: post('/mobile/company/company_industry_tree').gives([trade]),
  getSubwayList: post<{ city: string }>('/mobile/company/metro').gives([subwayLine]),

  // ---- jobs

  /** Those that one can apply for. */
  getCompanyRecruitList: post<Partial<Paging> & JobSearch>('/mobile/company/recruit_lists').gives(rows(job)),
  getRecruitInfo: post<{ id: Id }>('/mobile/company/recruit_info').gives(job),
  /** Those of the user's company, the ones that are offline, too. */
  getMyPostList: post<Paging & { is_show?: 0 | 1 }>('/mobile/company/recruit_own').gives(rows(job)),
  addPostList: post<JobForm>('/mobile/company/recruit_add'),
  editPostList: post<JobForm & { id: Id }>('/mobile/company/recruit_edit'),
  showPostList: post<{ id: Id; is_show: 0 | 1 }>('/mobile/company/recruit_show'),
  deletePostList: post<{ id: Id }>('/mobile/company/recruit_del'),

  // ---- companies; `id` is their `uid`

  getCompanyInfo: post<{ id: Id }>('/mobile/company/company_info').gives(company),
  saveCompanyInfo: post<Form<typeof companyProfile>>('/mobile/company/company_edit'),
  getCompanyApproveInfo: post('/mobile/company/info_company').gives(maybe(companyApplication)),
  submitCompanyApproveInfo: post<Omit<typeof companyApplication, 'is_check' | 'admin_remark' | 'company_industry_cn'>>(
    '/mobile/company/apply_company',
  ),
  getCompanyList: post<Paging & CompanySearch>('/mobile/resume/company_lists').gives(companies),
  /** The same for visitors. */
  getCompanyListNoLogin: post<Paging & CompanySearch>('/mobile/company/company_lists').gives(companies),

  // ---- résumés; `id` is the user's

  getResumeDetail: post<{ id: Id }>('/mobile/resume/info').gives(resume),
  saveMyResume: post<ResumeForm>('/mobile/resume/edit'),
  /** Brings the user's own to the front of the lists. */
  refreshResume: post('/mobile/resume/refresh_time'),
  /** Sends the user's own to the company that offers the job `id`. */
  sendMyResume: post<{ id: Id }>('/mobile/resume/resume_send'),
  getUserSendResumeList: post<Paging>('/mobile/resume/resume_send_lists').gives(rows(job)),
  getCompanySendResumeList: post<Paging>('/mobile/company/resume_send_lists').gives(rows(talent)),
  getFitRecruitList: post<Partial<Paging> & TalentSearch>('/mobile/company/person_ability').gives(rows(talent)),

  // ---- interviews

  /** Answers the id of the new one. */
  addInterviewInfo: post<Invitation>('/mobile/company/interview_add').gives(0),
  companySetInterviewMesId: post<{ id: Id; mes_id: string }>('/mobile/company/set_mes_id'),
  getCompanyInterviewLists: post<Paging & { status: string }>('/mobile/company/interview_lists').gives(rows(interview)),
  getUserInterviewLists: post<Paging & { status: string }>('/mobile/resume/interview_lists').gives(rows(interview)),
  /** It is over (2) or cancelled (3). */
  companyExchangeInterviewStatus: post<{ id: Id; status: '2' | '3' }>('/mobile/company/interview_edit'),
  /** Agrees to an interview (1) or refuses it (4). */
  userExchangeInterviewStatus: post<{ id: Id; status: '1' | '4' }>('/mobile/resume/interview_edit'),

  // ---- what somebody has kept

  /** Turns it on or off: 1 a company, 2 a résumé, by their users' ids, 3 a job, 4 a fair. */
  submitCollect: post<{ id: Id; type: 1 | 2 | 3 | 4 }>('/mobile/company/collect'),
  getCollectList: post<Paging & { type: 1 | 3 }>('/mobile/resume/collect_lists').gives(
    rows({ id: 0, company: maybe(company), recruit: maybe(job) }),
  ),
  /** The résumés that the user's company has kept. */
  getMyAttentionCompany: post<Paging & { type: 2 }>('/mobile/company/company_gzwd').gives(rows(talent)),
  /** The companies that have kept the user's résumé. */
  getInterestedList: post<Paging>('/mobile/resume/company_gxq').gives(rows({ id: 0, company: maybe(company) })),

  // ---- fairs

  getJobFairsCate: post('/mobile/company/job_fairs_cate').gives([jobOption]),
  getJobFairsList: post<Paging & FairSearch>('/mobile/company/job_fairs_lists').gives(rows(fair)),
  getJobFairsDetail: post<{ id: Id }>('/mobile/company/job_fairs_info').gives(fair),
  /** What the user's company brings to the fair `id`. */
  getSignUpJobFairs: post<{ id: Id }>('/mobile/company/job_fairs_sign_up_info').gives(fairEntry),
  submitSignUpJobFairs: post<Omit<typeof fairEntry, 'id'> & { id: Id }>('/mobile/company/job_fairs_sign_up'),

  // ---- trainings

  getSkillList: post<Paging & TrainingSearch>('/mobile/resume/skill_train_lists').gives(rows(training)),
  /** The same for visitors. */
  getSkillListNoLogin: post<Paging & TrainingSearch>('/mobile/company/skill_train_lists').gives(rows(training)),
  addSkillList: post<{ id: Id }>('/mobile/resume/skill_train_sign_up'),
}

/** Under these names visitors ask for the same. */
export const getJob = {
  ...own,
  getPostFieldNologin: own.getPostField,
  getCompanySizeOptionNologin: own.getCompanySizeOption,
  getSubwayListNologin: own.getSubwayList,
  getCompanyRecruitList2: own.getCompanyRecruitList,
  getRecruitInfoNoLogin: own.getRecruitInfo,
  getCompanyInfoNoLogin: own.getCompanyInfo,
  getJobFairsCateNoLogin: own.getJobFairsCate,
  getJobFairsListNoLogin: own.getJobFairsList,
  getJobFairsDetailNoLogin: own.getJobFairsDetail,
  /** The fairs that the user has kept. */
  getMyAttentionFairsList: own.getJobFairsList,
}
