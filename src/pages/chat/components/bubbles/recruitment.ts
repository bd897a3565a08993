/** What cards say about people who look for a job. */
import type { resume } from '@/api/job'
import { makeCard } from '@/common/chat/cards'
import { type Id, parts } from '@/domain/record'

const YEAR = 365 * 86_400

/** How long somebody has worked; empty when that is unknown. */
export const experienceText = (years: string | number) => (Number(years) ? `${Number(years)}年经验` : '无经验')

/** The card of somebody's résumé. `now` in Unix seconds, like the birthday, which may be missing. */
export const resumeCard = (id: Id, about: typeof resume, now = Date.now() / 1000) =>
  makeCard('resume', id, {
    ...about,
    id,
    age: about.birthday ? Math.ceil((now - about.birthday) / YEAR) : '',
    label_list: parts(about.label),
  })
