import { activityInfo } from '@/api/page'
import { fen, yuan } from '@/domain/money'
import { KIND } from '@/domain/product'
import { fromJson } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { DAY, HOUR, now } from '~/clock'
import { refuse } from '~/core'
import { bill } from '~/money/payments'
import { findRow, newId } from '~/rows'
import { table } from '~/seed'

/** Activities in the neighbourhood; each has one date that is over already. */
const outings = table('outings', { ...activityInfo, hours: '' }).map(({ hours, ...outing }) => ({
  ...outing,
  province: '浙江省',
  city: '杭州市',
  area: '拱墅区',
  money: yuan(fen(outing.money)),
  select_date: [-3 * 24, ...hours.split('@')].map((ahead) => now() - (now() % DAY) + Number(ahead) * HOUR).join('@'),
  signedUp: Array.from({ length: outing.people - 5 - outing.id }, (_, i) => ({ id: i + 1 })),
}))

export const outingsIn = (city: string) => outings.filter((outing) => !city || outing.city === city)
export const outing = (id: string) => findRow(outings, id)

interface SignUp {
  id: string
  select_date: string
  friends: string
}
/** What it costs for those who are named; refuses dates that are over. */
export function preview({ id, select_date, friends }: SignUp) {
  const { piclink, title, add, money, select_date: dates } = outing(id)
  if (!dates.split('@').includes(select_date) || Number(select_date) <= now()) refuse('请选择活动时间')
  const people = fromJson(friends, [{ name: '', card: '', tel: '' }])
  return {
    pro: { piclink, title, add },
    select_date: Number(select_date),
    sum_money: yuan(fen(money) * people.length),
    people,
  }
}
export function signUp(me: Member, form: SignUp) {
  const { people, sum_money } = preview(form)
  const { title, piclink, money, signedUp, people: places } = outing(form.id)
  if (!people.length) refuse('请添加报名者')
  if (signedUp.length + people.length > places) refuse('报名人数已满')
  const join = () => void signedUp.push(...people.map(() => ({ id: newId() })))
  const kind = KIND.activity
  const line = {
    pid: 0,
    types: kind,
    title,
    piclink,
    price: fen(money),
    number: people.length,
    sku_cn: form.select_date,
  }
  const more = { sum_number: people.length, friends: JSON.stringify(people) }
  const id = bill(me, title, sum_money, join, { kind, lines: [line], more })
  return fen(sum_money) ? id : `/pages/sub/activity/activity_detail?id=${form.id}`
}
