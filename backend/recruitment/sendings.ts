/** Which jobs people have sent their résumé for. */
import type { talent } from '@/api/job'
import { hiddenNumber } from '@/domain/person'
import { parts } from '@/domain/record'
import { type Member, memberById } from '~/accounts/members'
import { tell } from '~/accounts/notices'
import { refuse } from '~/core'
import { table } from '~/seed'
import { ownCompany } from './companies'
import { isOpen, type Job, jobFor, jobNamed } from './jobs'
import { resumeOf, talentOf } from './resumes'

/** The latest first. */
const sendings = table('resumes', { uid: 0, hours_ago: 0, sent: '' })
  .sort((a, b) => a.hours_ago - b.hours_ago)
  .flatMap(({ uid, sent }) =>
    parts(sent).map((id): { who: Member; job: Job } => ({
      who: memberById(uid) ?? refuse(`Nobody has sent ${sent}`),
      job: jobNamed(id),
    })),
  )

/** The same once more only brings it to the top. */
export function send(me: Member, id: string) {
  const job = jobNamed(id || refuse('请选择岗位'))
  if (!isOpen(job)) refuse('该岗位已下线')
  if (job.company.owner === me) refuse('不能投递自己公司的岗位')
  const { nickname } = resumeOf(me) ?? refuse('请先完善简历')
  const before = sendings.findIndex((one) => one.who === me && one.job === job)
  if (before >= 0) sendings.splice(before, 1)
  else {
    const text = `${job.title}，请在招聘端的“已收简历”中查看`
    tell(job.company.owner, '互动消息', `${hiddenNumber(nickname)}投递了简历`, text, '/pages/home/userinfo/userinfo')
  }
  sendings.unshift({ who: me, job })
}
export const sentBy = (me: Member) => sendings.filter(({ who }) => who === me).map(({ job }) => jobFor(me, job))
export function sentTo(me: Member): (typeof talent)[] {
  const company = ownCompany(me)
  return sendings.flatMap(({ who, job }) => {
    const own = job.company === company && resumeOf(who)
    return own ? talentOf(own, jobFor(me, job)) : []
  })
}
