/** What one can learn for a new job, free of charge. */
import { place, type training as trainingRecord } from '@/api/job'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import { dayOf, HOUR, now } from '~/clock'
import { crowd } from '~/community/discussion'
import { refuse } from '~/core'
import { shopOf } from '~/merchant/shops'
import { findRow } from '~/rows'
import { table } from '~/seed'

const past = {
  ...place,
  id: 0,
  sid: 0,
  title: '',
  company_industry: '',
  is_top: 0,
  piclink: '',
  info: '',
  hours: 0,
  length: 0,
  people: 0,
}
const trainings = table('trainings', past).map(({ hours, length, people, ...known }) => {
  const start_time = dayOf(now()) + hours * HOUR
  return { ...known, start_time, end_time: start_time + length * HOUR, people: crowd(known.id + 7, people) }
})
type Training = (typeof trainings)[number]

function row(user: Member | undefined, { sid, people, ...one }: Training): typeof trainingRecord {
  const { shop_title, shop_logo } = shopOf(sid)!
  return {
    ...one,
    c_title: shop_title,
    c_piclink: shop_logo,
    course: trainings.filter((other) => other.sid === sid).length,
    user: [...people].reverse().map(({ avatar }) => ({ avatar })),
    number_user: people.size,
    is_sign_up: Number(!!user && people.has(user)),
  }
}

type Wanted = Partial<Record<'title' | 'is_top' | 'company_industry' | 'is_user', string>>
/** What is to come first, the next one on top; then what is over. */
export function trainingsFor(user: Member | undefined, { title = '', is_top, company_industry, is_user }: Wanted) {
  const isOver = ({ end_time }: Training) => Number(end_time < now())
  return trainings
    .filter(
      (one) =>
        says(title, one.title, shopOf(one.sid)!.shop_title) &&
        (!is_top || one.is_top === 1) &&
        (!company_industry || one.company_industry === company_industry) &&
        (!is_user || (!!user && one.people.has(user))),
    )
    .sort((a, b) => isOver(a) - isOver(b) || a.start_time - b.start_time)
    .map((one) => row(user, one))
}
export function takePart(me: Member, id: string) {
  const { people, end_time } = findRow(trainings, id)
  if (people.has(me)) refuse('您已报名')
  if (end_time < now()) refuse('培训已结束')
  people.add(me)
}
