import { agentApplication } from '@/api/user'
import { fen, yuan } from '@/domain/money'
import { popular } from '~/catalogue/products'
import { HOUR, now } from '~/clock'
import { need, perMember } from '~/rows'
import { applicationsFor } from './applications'
import { type Member, members } from './members'

/** What the form asks of an agent. */
const FIELDS = {
  title: '公司名称',
  add: '公司地址',
  name: '姓名',
  card: '身份证号',
  cardpositive: '身份证头像面',
  cardnegative: '身份证国徽面',
  license: '营业执照',
}
export const agentFields = Object.fromEntries(
  Object.keys(FIELDS).map((field) => [`agent_company_${field}`, { value: 1 }]),
)

export const agents = applicationsFor({
  title: '代理申请',
  form: agentApplication,
  check: (sent) => need(sent, { ...FIELDS, province: '代理地区' }),
  role: 'is_agent',
  gives: ({ types }) => Number(types),
  page: '/pages/user/apply_agent/apply_agent',
  next: '/pages/user/agent_center/agent_center',
})

/** The region that somebody looks after, and what that has earned. */
export function agencyOf(me: Member) {
  const { province, city, area, town } = agents.of(me) ?? { ...me, town: '' }
  const income = agentIncome(me)
  return {
    is_agent: me.is_agent,
    agent_province: province,
    agent_city: city,
    agent_area: area,
    agent_town: town,
    agent_order: income.length,
    agent_reward: yuan(income.reduce((sum, { money }) => sum + fen(money), 0)),
  }
}

/** What an agent has earned on the orders of the region, newest first; who has just begun has nothing yet. */
export const agentIncome = perMember((me) => {
  let balance = 0
  const sold = me.is_agent && !agents.of(me) ? popular().slice(0, 26) : []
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
