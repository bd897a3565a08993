import { getJob } from '@/api/job'
import { store } from '@/store'

type Asked<F> = F extends (params: infer P) => unknown ? P : never

/** Visitors have a way of their own to these lists. */
export const findCompanies = (asked: Asked<typeof getJob.getCompanyList>) =>
  store.isLogin ? getJob.getCompanyList(asked) : getJob.getCompanyListNoLogin(asked)
export const findTrainings = (asked: Asked<typeof getJob.getSkillList>) =>
  store.isLogin ? getJob.getSkillList(asked) : getJob.getSkillListNoLogin(asked)
