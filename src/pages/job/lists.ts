import { type Ref, ref } from 'vue'
import { getJob } from '@/api/job'
import { usePagedList } from '@/common'
import type { Id } from '@/domain/record'
import { ask } from '@/engine'
import { store } from '@/store'

type Asked<F> = F extends (params: infer P) => unknown ? P : never

/** Visitors have a way of their own to these lists. */
export const findCompanies = (asked: Asked<typeof getJob.getCompanyList>) =>
  store.isLogin ? getJob.getCompanyList(asked) : getJob.getCompanyListNoLogin(asked)
export const findTrainings = (asked: Asked<typeof getJob.getSkillList>) =>
  store.isLogin ? getJob.getSkillList(asked) : getJob.getSkillListNoLogin(asked)

/** The trade that a search is narrowed to. Tapping the chosen one again lifts it. */
export async function narrow(now: string) {
  const answer = await ask('search', '/pages/job/search_page/search_page', { types: 2, company_industry: now })
  if (!answer) return now
  return answer.title && answer.title !== now ? answer.title : ''
}

/** The companies at a fair, and how many there are; `title` is what they or their jobs are called. */
export function useCompaniesAt(jid: Id, title: Ref<string> = ref('')) {
  const count = ref(0)
  const list = usePagedList((page) => findCompanies({ ...page, jid, title: title.value }), {
    rows({ data, all_num }) {
      count.value = all_num
      return data
    },
    id: ({ uid }) => uid,
    filter: title,
  })
  return { list, count }
}
