/** A job as a form types it. */
import { type job, jobOffer } from '@/api/job'

type Typed = Record<keyof typeof jobOffer, string>

/** All in texts; a number that nobody has given is empty. */
export const asTyped = (known: typeof job) =>
  Object.fromEntries(
    (Object.keys(jobOffer) as (keyof typeof jobOffer)[]).map((field) => [field, String(known[field] || '')]),
  ) as Typed

/** What is wrong with the pay; nothing when it is right. */
export function wagesFault({ wages_min, wages_max }: Pick<Typed, 'wages_min' | 'wages_max'>) {
  if (!wages_min) return '请输入薪资范围低'
  if (!wages_max) return '请输入薪资范围高'
  return Number(wages_min) > Number(wages_max) ? '最低薪资不能高于最高薪资' : ''
}
