import { getJob, resume } from '@/api/job'
import { memberById } from '~/accounts/members'
import { answers, refuse } from '~/core'
import { perMember } from '~/rows'

/** The jobs that a member has applied for, and what they have said to invitations. */
const applied = perMember(() => new Set<string>())
const answered = perMember(() => new Map<string, string>())

export default answers(getJob, {
  /** Who hasn't written one has at least a name and a picture. */
  getResumeDetail({ id }, { me }) {
    const { nickname, avatar } = memberById(id || me.id) ?? refuse('用户不存在')
    return { ...resume, nickname, avatar, resume_position: [] }
  },
  sendMyResume({ id }, { me }) {
    if (!id) refuse('请选择岗位')
    applied(me).add(id)
  },
  userExchangeInterviewStatus({ id, status }, { me }) {
    if (!id || !['1', '4'].includes(status)) refuse('面试状态错误')
    if (answered(me).has(id)) refuse('该邀请已处理')
    answered(me).set(id, status)
  },
})
