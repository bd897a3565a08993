import { agentApplication, riderApplication } from '@/api/user'
import { fen, yuan } from '@/domain/money'
import { popular } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { need, perMember, pickFields } from '~/rows'
import { type Member, members } from './members'

/** Applications wait for somebody who decides. */
export const applications = perMember(() => ({
  agent: null as typeof agentApplication | null,
  rider: null as typeof riderApplication | null,
}))

/** What the form asks of an agent. */
export const AGENT_FIELDS = {
  title: '公司名称',
  add: '公司地址',
  name: '姓名',
  card: '身份证号',
  cardpositive: '身份证头像面',
  cardnegative: '身份证国徽面',
  license: '营业执照',
}

export function applyAsAgent(me: Member, form: object) {
  checkOpen(applications(me).agent)
  need(form, { ...AGENT_FIELDS, province: '代理地区' })
  applications(me).agent = { ...pickFields(form, agentApplication), is_check: 0, remark: '' }
}
export function applyAsRider(me: Member, form: object) {
  checkOpen(applications(me).rider)
  need(form, { name: '姓名', tel: '电话', card: '身份证号', province: '所在地区' })
  applications(me).rider = { ...pickFields(form, riderApplication), is_check: 0, remark: '' }
}
function checkOpen(application: { is_check: number } | null) {
  if (application?.is_check === 0) refuse('您的申请正在审核中')
  if (application?.is_check === 1) refuse('您的申请已通过')
}

/** What an agent has earned on the orders of the region, newest first. */
export const agentIncome = perMember((me) => {
  let balance = 0
  const sold = me.is_agent ? popular().slice(0, 26) : []
  return sold
    .map(({ title, price }, i) => {
      const money = Math.round(fen(price) * 0.02)
      balance += money
      return {
        oid: `T${1_800_230_417 + i * 7919}`,
        types: 1,
        cate: 'amount',
        style: '区域奖励',
        money: yuan(money),
        balance: yuan(balance),
        remark: title,
        ly_nickname: members[(i * 7) % 60]?.nickname ?? '',
        created_time: now() - (sold.length - i) * 9 * HOUR,
      }
    })
    .reverse()
})
