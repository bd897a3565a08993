/** Who wants to work for the platform, or to supply it. No account is needed: whoever is wanted gets a call. */
import { isMobile } from '@/domain/person'
import { type Supply, supplyChecks } from '@/domain/supply'
import { openApplications, type Waiting } from '~/accounts/applications'
import type { Member } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { refuse, type Sent } from '~/core'
import { need, newId } from '~/rows'

/** One of each kind for each phone number, until somebody has decided. */
function receive(kind: string, who: string, title: string, user: Member | undefined) {
  const isKnown = [...openApplications].some((one) => one.kind === kind && one.who === who)
  if (isKnown) refuse('您的申请正在审核中')
  const waiting: Waiting = {
    ...{ id: newId(), kind, title, who },
    decide(refusal) {
      openApplications.delete(waiting)
      const text = refusal || '我们会在三个工作日内打电话给您'
      if (user) tell(user, '审核通知', `${kind}${refusal ? '未通过' : '已通过'}`, text)
    },
  }
  openApplications.add(waiting)
}

type Work = Sent<{ add: string; types: string; name: string; tel: string }>
export function applyForWork(user: Member | undefined, form: Work) {
  need(form, { add: '期望工作地', types: '期望职位类型', name: '姓名' })
  if (!isMobile(form.tel)) refuse('请输入正确联系方式')
  receive('求职投递', form.tel, `${form.name}，${form.types}`, user)
}

export function offerSupply(user: Member | undefined, form: Supply) {
  const wrong = supplyChecks(form).find(([ok]) => !ok)
  if (wrong) refuse(wrong[1])
  receive('供应商合作', form.tel, form.title, user)
}
