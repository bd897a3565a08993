/** Forms that the operator composes, and what people have sent. */
import { customForm } from '@/api/form'
import { FIELD, isWanted } from '@/domain/fields'
import { fen, yuan } from '@/domain/money'
import { isMobile } from '@/domain/person'
import { parts, shaped } from '@/domain/record'
import type { Member } from '~/accounts/members'
import { HOUR, now } from '~/clock'
import { refuse } from '~/core'
import data from '~/data/forms.json'
import { bill } from '~/money/payments'
import { findRow } from '~/rows'

type Values = Record<string, string>
interface Sent {
  form: number
  /** 0: a visitor. */
  uid: number
  time: number
  values: Values
}
interface Written {
  id: number
  fee?: number
  /** Of one that tells a need: the offers. */
  groups?: { title: string; data: { tit: string; desc: string }[] }[]
  filled?: { uid: number; hours_ago: number; values: Values }[]
}

const written: Written[] = data
const forms = written.map(({ fee = 0, groups = [], filled = [], ...form }) => ({
  ...shaped({ ...form, sel_str: JSON.stringify(groups) }, customForm),
  fee,
  groups,
  filled,
}))
type Form = (typeof forms)[number]

/** The newest first. */
const sent: Sent[] = forms
  .flatMap(({ id, filled }) =>
    filled.map(({ uid, hours_ago, values }) => ({ form: id, uid, time: now() - hours_ago * HOUR, values })),
  )
  .sort((a, b) => b.time - a.time)

export function formFor(id: string): typeof customForm {
  const { fee, groups, filled, ...form } = findRow(forms, id)
  return form
}

/** A need is told by a number and the chosen offers. */
const NEED = [
  { iden: 'vaule', title: '需求', types: FIELD.line },
  { iden: 'tel', title: '联系方式', types: FIELD.line },
].map((field) => ({ ...field, parameter: '', default: '', is_verification: 1 }))
const fieldsOf = ({ types, field }: Form) => (types === 1 ? NEED : field)

type Field = Form['field'][number]
/** Whether a value can have come from the control of its field. */
function fits({ types, parameter }: Field, value: string) {
  const choices = parts(parameter)
  if (types === FIELD.one || types === FIELD.picked) return choices.includes(value)
  if (types === FIELD.several) return parts(value).every((one) => choices.includes(one))
  return types !== FIELD.time || /^\d{10}$/.test(value)
}
function check(form: Form, values: Values) {
  for (const field of fieldsOf(form)) {
    const value = values[field.iden]
    if (!value && isWanted(field) && (field.iden !== 'vaule' || form.groups.length)) refuse(`请提交${field.title}`)
    if (value && !fits(field, value)) refuse(`${field.title}有误，请重新填写`)
  }
  if (form.types !== 1) return
  if (!isMobile(values.tel ?? '')) refuse('您的手机号码格式不正确')
  const chosen = (values.vaule ?? '').split(';')
  if (chosen.some((one, i) => one && !form.groups[i]?.data.some(({ tit }) => tit === one))) refuse('请选择您的需求')
}

/** Takes down what somebody has filled in, at once or when the fee is paid; answers the order for that. */
export function fill(user: Member | undefined, payer: () => Member, { id, ...said }: Values & { id: string }) {
  const form = findRow(forms, id)
  const values = Object.fromEntries(fieldsOf(form).map(({ iden }) => [iden, said[iden] ?? '']))
  check(form, values)
  const keep = () => void sent.unshift({ form: form.id, uid: user?.id ?? 0, time: now(), values })
  if (form.fee) return bill(payer(), form.title, yuan(fen(form.fee)), keep)
  keep()
  return true as const
}

/** Names and numbers stand there: everybody sees only their own. */
export function filledBy(user: Member | undefined, id: string) {
  const form = findRow(forms, id)
  const own = sent.filter((one) => user && one.uid === user.id && one.form === form.id)
  return {
    field: fieldsOf(form),
    data: own.map(({ time, values }) => ({ ...values, created_time: String(time) })),
  }
}
