import { fromJson } from '@/domain/record'
import { refuse } from '~/core'
import { newId, pickFields } from '~/rows'
import { table } from '~/seed'
import { type Member, memberById } from './members'
import { tell } from './notices'

/** What people apply for. */
interface Kind<A extends object> {
  title: string
  /** The field that names an application; `title` when not given. */
  called?: keyof A & string
  /** What can be filled in, and what refuses it when it is incomplete. */
  form: A
  check: (sent: object) => void
  /** Where an approval writes what it `gives`: a field of the member, or a book of its own. */
  role: { [K in keyof Member]-?: Member[K] extends number ? K : never }[keyof Member] | Map<Member, number>
  gives: (filed: A, who: Member) => number
  /** Where it is filled in, and where an approved one goes on. */
  page: string | ((filed: A) => string)
  next: string
}
/** `is_check`: 0 under review, 1 approved, 2 refused for the reason in `remark`. */
const review = { id: 0, is_check: 0, remark: '' }
type Filed<A> = A & typeof review

/** Somebody waits for a decision of the platform: an empty refusal approves. */
export interface Waiting {
  id: number
  kind: string
  title: string
  who: string
  decide(refusal: string): void
}
/** All applications that nobody has decided yet. */
export const openApplications = new Set<Waiting>()
/** Leaves something to the platform; what it says comes once. */
export function awaitDecision(what: Omit<Waiting, 'decide'>, decided: Waiting['decide']) {
  const waiting = {
    ...what,
    decide(refusal: string) {
      openApplications.delete(waiting)
      decided(refusal)
    },
  }
  openApplications.add(waiting)
}

/** What neighbours have filed before anybody came to look. */
const applicants = table('applicants', { kind: '', uid: 0, is_check: 0, remark: '', form: '' })

/** The applications of one kind; `known` are further ones that have been filed before. */
export function applicationsFor<A extends object>(
  { title, called, form, check, role, gives, page, next }: Kind<A>,
  known: [who: Member, filed: Filed<A>][] = [],
) {
  const all = new Map<Member, Filed<A>>()
  const isGiven = (who: Member) => (typeof role === 'string' ? who[role] > 0 : role.has(who))

  function put(who: Member, filed: Filed<A>) {
    all.set(who, filed)
    if (filed.is_check) return
    const name = String((filed as Record<string, unknown>)[called ?? 'title'] ?? (who.nickname || who.username))
    const what = { id: filed.id, kind: title, title: name, who: who.nickname || who.username }
    awaitDecision(what, (refusal) => {
      Object.assign(filed, { is_check: refusal ? 2 : 1, remark: refusal })
      const form = typeof page === 'string' ? page : page(filed)
      if (refusal) return tell(who, '审核通知', `${title}未通过`, refusal, form)
      const given = gives(filed, who)
      if (typeof role === 'string') who[role] = given
      else role.set(who, given)
      tell(who, '审核通知', `${title}已通过`, '欢迎加入，现在就可以开始了', next)
    })
  }
  for (const one of known) put(...one)
  for (const { kind, uid, form: sent, ...state } of applicants)
    if (kind === title) put(memberById(uid)!, { ...fromJson(sent, form), ...state, id: newId() })

  return {
    of: (me: Member) => all.get(me) ?? null,
    /** Files an application, or the refused one once more. */
    file(me: Member, sent: object) {
      const last = all.get(me)
      if (last?.is_check === 0) refuse('您的申请正在审核中')
      if (isGiven(me)) refuse('您的申请已通过')
      check(sent)
      put(me, { ...pickFields(sent, form), ...review, id: last?.id ?? newId() })
    },
  }
}
